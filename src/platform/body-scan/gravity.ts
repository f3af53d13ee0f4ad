/** Points to the ground. x runs to the screen's right edge, y to its top, z out of it. */
export type GravityVector = { x: number; y: number; z: number };

export type Gravity = {
  /** Whether there is a sensor that this page may read. */
  hasGravity: () => Promise<boolean>;
  startMotion: () => void;
  stopMotion: () => void;
  /** The latest reading; null until the first, and while the sensor is off. */
  readGravity: () => Promise<GravityVector | null>;
};

export const createGravity = (): Gravity => {
  let running: Sensor | null = null;
  return {
    hasGravity: () =>
      new Promise((resolve) => {
        const sensor = startSensor();
        if (!sensor) return resolve(false);
        sensor.onerror = () => resolve(false);
        sensor.onactivate = () => {
          sensor.stop();
          resolve(true);
        };
      }),
    startMotion: () => {
      running ??= startSensor();
    },
    stopMotion: () => {
      running?.stop();
      running = null;
    },
    // The browser tells the force that holds the phone up, which points away from the ground.
    readGravity: async () =>
      running?.hasReading ? { x: -running.x, y: -running.y, z: -running.z } : null,
  };
};

type Sensor = GravityVector & {
  hasReading: boolean;
  start: () => void;
  stop: () => void;
  onactivate: () => void;
  onerror: () => void;
};

declare const GravitySensor: new (options: { frequency: number }) => Sensor;

const startSensor = (): Sensor | null => {
  try {
    const sensor = new GravitySensor({ frequency: 10 });
    sensor.start();
    return sensor;
  } catch {
    return null;
  }
};
