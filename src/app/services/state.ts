/** Who is signed in, as screens see it. Every write replaces the record whole. */
export type AuthState =
  | { status: 'loading' }
  | { status: 'signed_in'; userId: string }
  | { status: 'signed_out'; revoked: boolean };

export type ShellState = {
  onboarded: boolean;
  /** The layout direction of the chosen language is not in force until the next start. */
  restartRequired: boolean;
  /** Grows with every erase of the local account; the navigator is built anew for it. */
  erased: number;
};
