/** A scene script, `x.scene.ts?page`, bundled into one self-contained page. */
declare module '*.scene?page' {
  const html: string;
  export default html;
}
