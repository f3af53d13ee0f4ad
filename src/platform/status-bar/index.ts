export type StatusBarStyle = 'dark-content' | 'light-content';

/** Colours what the device draws around the application: its status bar, scroll bars and fields. */
export const setStatusBar = (style: StatusBarStyle, background: string): void => {
  document.documentElement.style.colorScheme = style === 'light-content' ? 'dark' : 'light';
  document.body.style.backgroundColor = background;
  document.querySelector('meta[name="theme-color"]')?.setAttribute('content', background);
};
