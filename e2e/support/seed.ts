import fs from 'node:fs';
import path from 'node:path';
import type { Page } from 'playwright-core';
import { type Database, migrate } from '@/data/database';
import { openNodeDatabase } from '@/data/database/node';
import { setLocal } from '@/data/local-keys';
import { outlastHistoryMoves, temporaryFolder } from './browser';
import { settleRewards } from './diary/rewards';

/**
 * Makes a new phone that of somebody who is past the journey. `fill` writes what else they have
 * stored. The application must not be open yet.
 */
export const seedOnboarded = async (
  page: Page,
  appUrl: string,
  fill: (db: Database) => void = () => {},
): Promise<void> => {
  const folder = temporaryFolder();
  const file = path.join(folder, 'gelto.db');
  const db = openNodeDatabase(file);
  migrate(db);
  setLocal(db, 'installed_at', '2025-01-01T08:00:00.000Z');
  setLocal(db, 'onboarding_completed_at', '2025-01-01T08:05:00.000Z');
  // A test's browser spares nobody's files, and home says so until this is closed.
  setLocal(db, 'storage.risk_closed', '1');
  settleRewards(db);
  fill(db);
  db.close();
  const bytes = fs.readFileSync(file).toString('base64');
  fs.rmSync(folder, { recursive: true });

  outlastHistoryMoves(page);
  await page.goto(`${appUrl}/base.css`);
  await page.evaluate(async (text) => {
    const folder = await navigator.storage.getDirectory();
    const file = await folder.getFileHandle('gelto.db', { create: true });
    const writer = await file.createWritable();
    await writer.write(Uint8Array.from(atob(text), (character) => character.charCodeAt(0)));
    await writer.close();
  }, bytes);
};
