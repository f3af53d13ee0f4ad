import type { Namespace, Translation } from './types';

/**
 * A namespace in another language than English. A missing key, a key of its own or other parameters
 * than the English message has do not compile.
 */
export const translation = <Name extends Namespace, const Given>(
  _name: Name,
  texts: Given & Translation<Name, Given>,
): Given => texts;
