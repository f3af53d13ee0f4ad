declare const carried: unique symbol;

/** How a value crosses the boundary. The phantom member holds the TypeScript type it has there. */
export type Kind<T = unknown> = KindData & { readonly [carried]?: () => T };

export type ValueOf<K> = K extends { readonly [carried]?: () => infer T } ? T : never;

export type Fields = Readonly<Record<string, Kind>>;

type KindData =
  | { readonly is: 'real' | 'u32' | 'boolean' | 'text' }
  | { readonly is: 'optional' | 'list'; readonly of: Kind }
  | { readonly is: 'record'; readonly name: string; readonly fields: Fields }
  | { readonly is: 'enum'; readonly name: string; readonly variants: readonly string[] }
  | {
      readonly is: 'union';
      readonly name: string;
      readonly variants: Readonly<Record<string, Fields>>;
    };

export const real: Kind<number> = { is: 'real' };
export const u32: Kind<number> = { is: 'u32' };
export const boolean: Kind<boolean> = { is: 'boolean' };
export const text: Kind<string> = { is: 'text' };

export function optional<T>(of: Kind<T>): Kind<T | undefined> {
  return { is: 'optional', of };
}

export function list<T>(of: Kind<T>): Kind<readonly T[]> {
  return { is: 'list', of };
}

/** Fields cross in the order in which they are written here. */
export function record<const F extends Fields>(name: string, fields: F): Kind<RecordOf<F>> {
  return { is: 'record', name, fields };
}

/** Variants are numbered from 1 in the order in which they are written here. */
export function enumeration<const V extends readonly string[]>(
  name: string,
  variants: V,
): Kind<V[number]> {
  return { is: 'enum', name, variants };
}

/** An enum whose variants carry fields; `variant` names the one that a value is. */
export function union<const V extends Readonly<Record<string, Fields>>>(
  name: string,
  variants: V,
): Kind<UnionOf<V>> {
  return { is: 'union', name, variants };
}

type Flat<T> = { [K in keyof T]: T[K] };

type OptionalNames<F extends Fields> = {
  [K in keyof F]: undefined extends ValueOf<F[K]> ? K : never;
}[keyof F];

type RecordOf<F extends Fields> = Flat<
  { readonly [K in Exclude<keyof F, OptionalNames<F>>]: ValueOf<F[K]> } & {
    readonly [K in OptionalNames<F>]?: ValueOf<F[K]>;
  }
>;

type UnionOf<V extends Readonly<Record<string, Fields>>> = {
  [K in keyof V]: Flat<{ readonly variant: K } & RecordOf<V[K]>>;
}[keyof V];
