import { describe, expect, it, vi } from 'vitest';
import { emitCareAction, onCareAction } from './care-actions';
import { migrate } from './database';
import { openMemoryDatabase } from './database/node';
import { createUuidV7Generator, isUuidV7, timestampMs } from './ids';
import { deleteLocal, eraseLocalPersonalData, getLocal, setLocal } from './local-keys';

describe('ids', () => {
  it('rise strictly through a full millisecond and a clock that goes back', () => {
    let now = 1_700_000_000_000;
    const newId = createUuidV7Generator(
      () => new Date(now),
      (count) => new Uint8Array(count),
    );
    const ids = Array.from({ length: 4097 }, newId);
    expect(timestampMs(ids[4095] as string)).toBe(now);
    expect(timestampMs(ids[4096] as string)).toBe(now + 1);
    now -= 1000;
    ids.push(newId());
    now += 5000;
    ids.push(newId());
    expect(timestampMs(ids.at(-1) as string)).toBe(now);
    expect(ids.every(isUuidV7)).toBe(true);
    expect([...new Set(ids)].sort()).toEqual(ids);
  });

  it('lay their bits out as every other device does', () => {
    const newId = createUuidV7Generator(
      () => new Date(1),
      (count) => new Uint8Array(count).fill(255),
    );
    expect(newId()).toBe('00000000-0001-77ff-bfff-ffffffffffff');
  });
});

describe('local keys', () => {
  it('tell an empty value from none, and an erase keeps only what is the device’s', () => {
    const db = openMemoryDatabase();
    migrate(db);
    expect(getLocal(db, 'profile.first_name')).toBeNull();
    setLocal(db, 'profile.first_name', 'Sara');
    setLocal(db, 'profile.first_name', '');
    expect(getLocal(db, 'profile.first_name')).toBe('');
    deleteLocal(db, 'profile.first_name');
    expect(getLocal(db, 'profile.first_name')).toBeNull();

    setLocal(db, 'installed_at', 'now');
    setLocal(db, 'onboarding_completed_at', 'now');
    db.run("UPDATE sync_state SET device_id = 'd', user_id = 'u', cursor = 'c'");
    db.run("INSERT INTO care_event VALUES ('a', 'now', 'water')");
    db.transaction(() => eraseLocalPersonalData(db));
    expect(db.all('SELECT key FROM local_kv')).toEqual([{ key: 'installed_at' }]);
    expect(db.all('SELECT id FROM care_event')).toEqual([]);
    expect(db.all('SELECT device_id, user_id, cursor FROM sync_state')).toEqual([
      { device_id: 'd', user_id: null, cursor: null },
    ]);
  });
});

describe('the care-action signal', () => {
  it('reaches every listener of that moment, whatever one of them does', () => {
    const reported = vi.spyOn(console, 'error').mockImplementation(() => {});
    const heard: string[] = [];
    const stops = [
      onCareAction(() => {
        throw new Error('broken');
      }),
      onCareAction((kind, detail) => {
        heard.push(`${kind} ${detail?.localDate}`);
        stops[1]?.();
      }),
      onCareAction((...given) => heard.push(`${given.length}`)),
    ];
    emitCareAction('food', { localDate: '2026-06-01' });
    emitCareAction('water');
    for (const stop of stops) stop();
    emitCareAction('dose');
    expect(heard).toEqual(['food 2026-06-01', '2', '1']);
    expect(reported).toHaveBeenCalledTimes(2);
    reported.mockRestore();
  });
});
