export type CoreMismatch =
  | { readonly kind: 'contract_version'; readonly found: number; readonly expected: number }
  | { readonly kind: 'checksum'; readonly entry: string };

/**
 * The library was built for another interface than the bridge, so none of its figures can be trusted.
 * It has a file of its own because the bridge that fails with it exports nothing any more.
 */
export class CoreLoadError extends Error {
  override readonly name = 'CoreLoadError';
  readonly mismatch: CoreMismatch;

  constructor(mismatch: CoreMismatch) {
    super(
      mismatch.kind === 'contract_version'
        ? `The calculation library has contract version ${mismatch.found}, not ${mismatch.expected}`
        : `The calculation library differs in ${mismatch.entry}`,
    );
    this.mismatch = mismatch;
  }
}
