import { CoreErrorDetail } from './error';
import type { Fields, Kind } from './kinds';
import type { Operation } from './operations';

/**
 * A 16-bit number that changes with anything in an operation's signature, down to the order of the
 * fields in the records it takes and gives (FNV-1a, folded to half its width).
 */
export function operationChecksum({ entry, args, result, fails }: Operation): number {
  const raises = fails ? `!${signature(CoreErrorDetail)}` : '';
  const text = `${entry}(${args.map(signature).join()}):${signature(result)}${raises}`;
  let hash = 0x811c9dc5;
  for (let i = 0; i < text.length; i++) {
    hash = Math.imul(hash ^ text.charCodeAt(i), 0x01000193);
  }
  return (hash ^ (hash >>> 16)) & 0xffff;
}

function signature(kind: Kind): string {
  switch (kind.is) {
    case 'optional':
    case 'list':
      return `${kind.is}<${signature(kind.of)}>`;
    case 'record':
      return kind.name + fieldsSignature(kind.fields);
    case 'enum':
      return `${kind.name}[${kind.variants.join()}]`;
    case 'union': {
      const variants = Object.entries(kind.variants);
      return `${kind.name}[${variants.map(([name, fields]) => name + fieldsSignature(fields)).join()}]`;
    }
    default:
      return kind.is;
  }
}

function fieldsSignature(fields: Fields): string {
  const parts = Object.entries(fields).map(([name, kind]) => `${name}:${signature(kind)}`);
  return `{${parts.join()}}`;
}
