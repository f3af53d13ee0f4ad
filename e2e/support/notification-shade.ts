import { spawn } from 'node:child_process';
import { EventEmitter, once } from 'node:events';
import { createRequire } from 'node:module';
import path from 'node:path';

const NOTED_MS = 500;

export type ShadeNotification = {
  title: string;
  body: string;
  /** Keys and titles in turn. */
  actions: string[];
  /** "default" for its body, "0" for its first button. */
  press: (key: string) => void;
};

const NAME = 'org.freedesktop.Notifications';

/**
 * The desktop's notification service on a bus of its own, for a browser started with `env`. Only a
 * press that comes this way is a real one to the browser, which may then open a window.
 */
export const startNotificationShade = async (folder: string) => {
  const address = `unix:path=${path.join(folder, 'bus')}`;
  const daemon = spawn('dbus-daemon', ['--session', '--print-address', `--address=${address}`], {
    stdio: ['ignore', 'pipe', 'ignore'],
  });
  await Promise.race([once(daemon.stdout, 'data'), once(daemon, 'exit')]);

  const shown: ShadeNotification[] = [];
  let count = 0;
  const service = Object.assign(new EventEmitter(), {
    GetCapabilities: () => ['actions', 'body'],
    CloseNotification: () => null,
    Notify: (
      ...[, , , title, body, actions]: [string, number, string, string, string, string[]]
    ) => {
      count += 1;
      const id = count;
      const press = (key: string) => service.emit('ActionInvoked', id, key);
      // The browser drops a press that comes before it has noted the answer.
      setTimeout(() => shown.push({ title, body, actions, press }), NOTED_MS);
      return id;
    },
  });
  const bus: Bus = createRequire(import.meta.url)('@homebridge/dbus-native').sessionBus({
    busAddress: address,
  });
  bus.exportInterface(service, '/org/freedesktop/Notifications', {
    name: NAME,
    methods: {
      GetCapabilities: ['', 'as'],
      CloseNotification: ['u', ''],
      Notify: ['susssasa{sv}i', 'u'],
    },
    signals: { ActionInvoked: ['us'] },
  });
  await new Promise((resolve) => bus.requestName(NAME, 0, resolve));

  return {
    env: { DBUS_SESSION_BUS_ADDRESS: address },
    shown,
    close: () => {
      bus.connection.end();
      daemon.kill();
    },
  };
};

/** The package's own types know only the side that calls. */
type Bus = {
  connection: { end: () => void };
  exportInterface: (service: object, path: string, description: object) => void;
  requestName: (name: string, flags: number, done: (error: unknown) => void) => void;
};
