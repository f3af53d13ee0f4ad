import type { en } from './en';

type English = typeof en;

export type Namespace = keyof English;

/** Every text that exists, by its dotted path: 'medication.log.title'. */
export type TextKey = LeafPath<English>;

export type TextParams = Readonly<Record<string, string | number>>;

/**
 * Gives the text of a key in one language. A key that is written out requires exactly the parameters
 * of its message; for one that is put together at run time, any are taken.
 */
export type Translator = {
  (key: PlainKey): string;
  <Key extends TextKey>(key: Key, params: ParamsOf<Key>): string;
};

/** The texts without parameters. */
export type PlainKey = PlainPath<English>;

/** One language's texts of a namespace: the English keys, each with the English parameters. */
export type Translation<Name extends Namespace, Given> = Same<English[Name], Given>;

export type TextTable = { readonly [Name in Namespace]: Texts<English[Name]> };

type Texts<Source> = Source extends string
  ? string
  : { readonly [Key in keyof Source]: Texts<Source[Key]> };

type LeafPath<Source> = Source extends string
  ? never
  : {
      [Key in keyof Source & (string | number)]: Source[Key] extends string
        ? `${Key}`
        : `${Key}.${LeafPath<Source[Key]>}`;
    }[keyof Source & (string | number)];

type PlainPath<Source> = {
  [Key in keyof Source & (string | number)]: Source[Key] extends string
    ? [Names<Source[Key]>] extends [never]
      ? `${Key}`
      : never
    : `${Key}.${PlainPath<Source[Key]>}`;
}[keyof Source & (string | number)];

type TextAt<Source, Path> = Path extends `${infer Head}.${infer Rest}`
  ? TextAt<Child<Source, Head>, Rest>
  : Child<Source, Path>;

type Child<Source, Key> = Key extends keyof Source
  ? Source[Key]
  : Key extends `${infer Index extends number}`
    ? Index extends keyof Source
      ? Source[Index]
      : never
    : never;

type ParamsOf<Key extends TextKey> = {
  readonly [Name in IsUnion<Key> extends true ? string : NamesAt<Key>]: string | number;
};

type NamesAt<Key extends TextKey> = Names<TextAt<English, Key>>;

type IsUnion<Value, All = Value> = (
  Value extends unknown
    ? [All] extends [Value]
      ? false
      : true
    : never
) extends false
  ? false
  : true;

type Same<Source, Given> = Source extends string
  ? Given extends string
    ? Equal<Names<Source>, Names<Given>> extends true
      ? string
      : { readonly 'needs exactly these parameters': Names<Source> }
    : string
  : {
      readonly [Key in keyof Source]: Same<
        Source[Key],
        Key extends keyof Given ? Given[Key] : never
      >;
    } & {
      readonly [Key in Exclude<keyof Given, keyof Source>]: {
        readonly 'no such key in English': true;
      };
    };

type Equal<A, B> = [A] extends [B] ? ([B] extends [A] ? true : false) : false;

/**
 * The argument names of an ICU message. `Open` remembers, innermost first, what each open brace
 * began: 'p' a plural or select with its branches, 't' the text of one branch.
 */
type Names<
  Message,
  Open extends string = '',
  Found = never,
> = Message extends `${infer Before}{${infer After}`
  ? Before extends `${string}}${infer Tail}`
    ? Open extends `${string}${infer Outer}`
      ? Names<`${Tail}{${After}`, Outer, Found>
      : never
    : Open extends `p${string}`
      ? Names<After, `t${Open}`, Found>
      : After extends `${infer Inside}}${infer Rest}`
        ? Inside extends `${infer Name},${string}`
          ? After extends `${Name},${string},${infer Branches}`
            ? Names<Branches, `p${Open}`, Found | Name>
            : never
          : Names<Rest, Open, Found | Inside>
        : never
  : Found;
