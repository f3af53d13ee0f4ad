import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { realTimers } from '@/platform/time';
import { connectScene, type SceneFailure } from './connection';
import { ALIVE } from './protocol';

let home: EventTarget;
let page: { answers: boolean; postMessage: () => void };
let frame: EventTarget & { contentWindow: unknown };
let failures: SceneFailure[];

const say = (data: unknown, source: unknown = page) =>
  home.dispatchEvent(Object.assign(new Event('message'), { data, source }));

beforeEach(() => {
  vi.useFakeTimers();
  home = new EventTarget();
  vi.stubGlobal('window', home);
  // A page whose process ends stays in its frame and simply falls silent.
  page = { answers: true, postMessage: () => page.answers && say(ALIVE) };
  frame = Object.assign(new EventTarget(), { contentWindow: page });
  failures = [];
  connectScene(frame as HTMLIFrameElement, 'garden', realTimers, {
    onData: () => {},
    onFailure: (failure) => failures.push(failure),
  });
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

it('reports a page that never starts', () => {
  frame.dispatchEvent(new Event('load'));
  say(ALIVE, {});
  vi.advanceTimersByTime(60_000);
  expect(failures).toEqual(['load']);
});

it('reports a page that falls silent for good, once', () => {
  say(ALIVE);
  frame.dispatchEvent(new Event('load'));
  vi.advanceTimersByTime(60_000);
  expect(failures).toEqual([]);
  page.answers = false;
  vi.advanceTimersByTime(8_000);
  page.answers = true;
  vi.advanceTimersByTime(60_000);
  expect(failures).toEqual([]);
  page.answers = false;
  vi.advanceTimersByTime(60_000);
  expect(failures).toEqual(['gone']);
});
