import type { Page } from 'playwright-core';
import sharp from 'sharp';
import { MEALS } from '@/features/nutrition/records';
import type { Language } from '@/i18n';
import { type Asked, seenFood } from '../../server/ai/test-model';

/** As a phone held upright takes it: on its side, with a tag that says so, and with its place. */
export const mealPhoto = (width = 4000, height = 3000): Promise<Buffer> =>
  sharp({ create: { width, height, channels: 3, background: '#b9773a' } })
    .withExif({ IFD3: { GPSLatitudeRef: 'N', GPSLatitude: '52/1 31/1 0/1' } })
    .withMetadata({ orientation: 6 })
    .jpeg()
    .toBuffer();

export const choosePhoto = async (page: Page, buffer: Buffer) => {
  const choosing = page.waitForEvent('filechooser');
  await page.getByTestId('scan-pick').click();
  await (await choosing).setFiles({ name: 'meal.jpg', mimeType: 'image/jpeg', buffer });
};

const HINTS: Record<Language, string> = {
  en: 'You had 3 glasses yesterday. Keep one beside you today.',
  fa: 'دیروز 3 لیوان آب نوشیدی. امروز یک لیوان کنارت بگذار.',
  ar: 'شربت 3 أكواب من الماء أمس. ضع كوبًا بجانبك اليوم.',
  tr: 'Dün 3 bardak su içtin. Bugün yanında bir bardak bulundur.',
};

/** What a good model answers to each of the questions. */
export const answerWell = ({ input: { lang, candidates }, jpeg }: Asked): object => {
  const isPersian = lang === 'fa';
  const text = HINTS[lang as Language];
  if (jpeg) return { items: [seenFood(isPersian ? 'قورمه سبزی' : 'Ghormeh sabzi')] };
  if (!candidates) return { text };
  return {
    ...Object.fromEntries(MEALS.map((meal) => [meal, candidates[meal][0].id])),
    reason: text,
  };
};
