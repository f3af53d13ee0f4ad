import './icon.css';
import { isPathData } from '../canvas/path-data';
import { useLayoutDirection } from '../hooks';
import { ICONS, type IconName } from './strokes';

export type IconProps = {
  name?: IconName;
  /** A path of one's own in the same form, used when there is no name. */
  d?: string;
  color: string;
  size?: number;
  /** In units of the 24-unit box: it grows with the icon. */
  strokeWidth?: number;
  testID?: string;
};

export const Icon = ({ name, d = '', color, size = 22, strokeWidth = 1.8, testID }: IconProps) => {
  const isMirrored = useLayoutDirection() === 'rtl' && name !== undefined && MIRRORED.has(name);
  const path = name === undefined ? wholePath(d) : (ICONS[name] ?? '');
  return (
    <svg
      className="stroke-icon"
      viewBox="0 0 24 24"
      width={size}
      height={size}
      stroke={color}
      strokeWidth={strokeWidth}
      aria-hidden="true"
      data-testid={testID}
    >
      <path d={path} transform={isMirrored ? 'matrix(-1 0 0 1 24 0)' : undefined} />
    </svg>
  );
};

/** These point along the reading direction. */
const MIRRORED: ReadonlySet<IconName> = new Set(['chevronForward', 'chevronBack', 'logOut']);

const wholePaths = new Set<string>();

// Browsers draw a faulty path up to its fault; half an icon is worse than none.
const wholePath = (d: string): string => {
  if (wholePaths.has(d)) return d;
  if (!isPathData(d)) return '';
  wholePaths.add(d);
  return d;
};
