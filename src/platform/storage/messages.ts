import type { FileChange } from './keeper';

export type KeptFiles = Map<string, Uint8Array<ArrayBuffer>>;

/** From the page to the worker that keeps its files. */
export type ToKeeper =
  | { kind: 'open'; names: string[]; takeOver: boolean }
  | { kind: 'changes'; changes: FileChange[] }
  /** Everything the page wrote has been sent: the files may go to another page. */
  | { kind: 'done' }
  | { kind: 'retry' }
  | { kind: 'alive' };

/** From that worker to its page. */
export type FromKeeper =
  | { kind: 'opened'; files: KeptFiles }
  | { kind: 'busy' }
  /** Another page holds the files and cannot let go: its storage has refused what it saved last. */
  | { kind: 'unsaved' }
  /** This browser, or this private window, keeps no files. */
  | { kind: 'none' }
  | { kind: 'unreadable'; reason: string }
  /** Another page asks for the files: stop writing, then answer "done". */
  | { kind: 'wanted' }
  /** Other pages wait for the files: answer "alive", which a page that is being closed cannot. */
  | { kind: 'asked' }
  /** Whoever holds the files does not answer, and may be asleep with them. */
  | { kind: 'unanswered' }
  | { kind: 'released' }
  | { kind: 'failing' }
  | { kind: 'recovered' };

/** Between the keepers of all pages. */
export type AmongKeepers = 'anyone' | 'here' | 'wanted' | 'refused';
