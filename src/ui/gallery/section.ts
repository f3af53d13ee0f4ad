import type { ReactNode } from 'react';

/**
 * One page of the development gallery. A file in `sections/`, or in the folder `gallery/` of a
 * feature, exports it as `section`; the gallery finds the file by itself. `render` is a component
 * body: it may use hooks.
 */
export type GallerySection = {
  /** Lower-case words joined by hyphens: the section's address and the name of its picture. */
  id: string;
  title: string;
  render: () => ReactNode;
};
