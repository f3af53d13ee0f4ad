import { installCore } from '../gelto-core/install';

export type NativeModules = Readonly<Record<string, unknown>>;

export type GeltoCoreRn = {
  /** Puts the library's entries on the global `NativeGeltoCoreFfi`. */
  installCore: () => void;
};

/** What the application brings along beneath its script, by name. */
export const nativeModules: NativeModules = {
  GeltoCoreRn: { installCore } satisfies GeltoCoreRn,
};

export function requireNativeModule<T>(modules: NativeModules, name: string): T {
  if (!Object.hasOwn(modules, name)) throw new Error(`The native module ${name} is missing`);
  return modules[name] as T;
}
