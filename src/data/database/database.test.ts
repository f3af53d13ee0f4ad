import fs from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { afterEach, beforeEach, describe, expect, it } from 'vitest';
import { openMemoryDatabase, openNodeDatabase } from './node';

let folder = '';
beforeEach(() => {
  folder = fs.mkdtempSync(path.join(os.tmpdir(), 'gelto-'));
});
afterEach(() => fs.rmSync(folder, { recursive: true }));

describe('the database handle', () => {
  it('gives back every kind of value as it was stored', () => {
    const db = openMemoryDatabase();
    db.run('CREATE TABLE t (a TEXT, b REAL, c INTEGER)');
    const texts = ['', 'سه‌شنبه 🐈', 'a\0b', 'x'.repeat(100_000), "'; DROP TABLE t; --"];
    for (const text of texts) {
      db.run('INSERT INTO t VALUES (?, ?, ?)', [text, 0.1, Number.MAX_SAFE_INTEGER]);
    }
    db.run('INSERT INTO t VALUES (?, ?, ?)', [null, null, -1]);
    expect(db.all('SELECT a, b, c FROM t ORDER BY rowid')).toEqual([
      ...texts.map((a) => ({ a, b: 0.1, c: Number.MAX_SAFE_INTEGER })),
      { a: null, b: null, c: -1 },
    ]);
    expect(db.all('SELECT a FROM t WHERE c = 5')).toEqual([]);
  });

  it('commits a transaction whole or not at all, also one inside another', () => {
    const db = openMemoryDatabase();
    db.run('CREATE TABLE t (a INTEGER PRIMARY KEY)');
    const insert = (a: number) => db.run('INSERT INTO t VALUES (?)', [a]);
    const failure = new Error('no');
    expect(() =>
      db.transaction(() => {
        insert(1);
        db.transaction(() => insert(2));
        throw failure;
      }),
    ).toThrow(failure);
    expect(
      db.transaction(() => {
        insert(3);
        return false;
      }),
    ).toBe(false);
    expect(() => insert(3)).toThrow(/UNIQUE/);
    expect(db.all('SELECT a FROM t')).toEqual([{ a: 3 }]);
  });

  it('finds everything again after the process died without closing', () => {
    const file = path.join(folder, 'gelto.db');
    const first = openNodeDatabase(file);
    first.run('CREATE TABLE t (a TEXT)');
    for (let index = 0; index < 3000; index += 1) {
      first.run('INSERT INTO t VALUES (?)', [`${index}`.repeat(200)]);
    }
    expect(() => openNodeDatabase(file)).toThrow(/in use/);
    const left = path.join(folder, 'left');
    fs.mkdirSync(left);
    for (const name of ['gelto.db', 'gelto.db-wal']) {
      fs.copyFileSync(path.join(folder, name), path.join(left, name));
    }
    const second = openNodeDatabase(path.join(left, 'gelto.db'));
    expect(second.all('SELECT count(*) AS n FROM t')).toEqual([{ n: 3000 }]);
    expect(second.all('PRAGMA integrity_check')).toEqual([{ integrity_check: 'ok' }]);
    second.close();
    first.close();
  });
});
