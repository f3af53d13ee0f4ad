/*
 * Holds the badges as data, grouped into families that share a criterion, a shape and an icon and
 * differ by count, tone and words. `badgeCatalog` flattens them: each entry of `badges` becomes
 * one record, with the family's word and the count as its id and the count added to the criterion.
 * So the family says what is counted, and the entry says how much of it earns the badge. The
 * imports are types alone, so loading this data runs no code from the design or the gamification
 * features.
 */
import type { BadgeIcon, BadgeShape, BadgeTone } from '@design/companion/core';
import type { CRITERION_KINDS } from '@/features/gamification/catalog';
import type { ActivityFlag } from '@/features/gamification/records';

/**
 * A name and one sentence, in English and Persian as all that the server writes. None praises
 * weight lost, eating less or more doses.
 */
type Words = readonly [name: string, description: string];

/**
 * What a family says once holds for all its badges, so a change to its criterion, shape or icon
 * reaches every record made from it. Two families must not share a word: with an equal count in
 * both, two records would get the same id. The word needn't match the activity: `water-goal`
 * counts the activity `water_goal`.
 */
type Family = {
  /** With the count it makes a badge's id, which must never change: awards are made from it. */
  word: string;
  /**
   * A union, so that the compiler ties the activity to its kind: `kind_days` can't be written
   * without one, and no other kind accepts one. The other kinds are taken from `CRITERION_KINDS`,
   * so one that is added there can be used here at once. The count is left out on purpose of the
   * type, because the catalog adds it: `water-goal` with 14 gives kind `kind_days`, activity
   * `water_goal` and `n` 14.
   */
  criterion:
    | { kind: 'kind_days'; activity: ActivityFlag }
    | { kind: Exclude<(typeof CRITERION_KINDS)[number], 'kind_days'> };
  /**
   * Several families share a shape, and several an icon, but no two share both. `weeks`,
   * `water-goal`, `dose` and `measurement` are all shields, told apart by their icons. Keep the
   * pair unique when adding a family, or its badges can look like another's.
   */
  shape: BadgeShape;
  /**
   * The same icon may return on another shape: `drop` stands on a drop for `water` and on a shield
   * for `water-goal`, and `star` is round for `weight` and a shield for `measurement`.
   */
  icon: BadgeIcon;
  /**
   * The unit of `n` depends on the criterion: 4 means weeks in `weeks` but days in `weight`, and 3
   * in `kinds` means kinds within one day. Since `n` is part of the id, it must be unique in its
   * family, and changing it makes another badge, while tone and words can change freely. Tone is
   * all that sets badges of one family apart in their art, so none repeats within a family. In
   * `en` and `fa` the name comes first; swapped strings would still compile.
   */
  badges: readonly { n: number; tone: BadgeTone; en: Words; fa: Words }[];
};

/**
 * The order here matters only between equal counts. The catalog sorts by `n`, and since that sort
 * is stable, ties keep the order of the families: the badges with count 1 come out as `days-1`,
 * `water-goal-1`, `checkin-1`, `dose-1`, `measurement-1`. The sentences name the count in words,
 * so a new `n` needs new text in both languages: "Thirty days of sips" belongs to 30. A family may
 * hold a single badge, as `dose` and `weight` do.
 */
export const FAMILIES: readonly Family[] = [
  {
    word: 'days',
    criterion: { kind: 'active_days' },
    shape: 'round',
    icon: 'mountain',
    badges: [
      {
        n: 1,
        tone: 'mint',
        en: ['First step', 'You logged something, and that is how every road begins.'],
        fa: ['قدم اول', 'چیزی ثبت کردی؛ هر راهی همین‌طور شروع می‌شه.'],
      },
      {
        n: 10,
        tone: 'sky',
        en: ['Finding the path', 'On ten days you took a moment for yourself.'],
        fa: ['راه پیدا شد', 'ده روز، لحظه‌ای رو برای خودت کنار گذاشتی.'],
      },
      {
        n: 30,
        tone: 'sand',
        en: ['Into the hills', 'Thirty days of small entries have brought you this far.'],
        fa: ['رو به تپه‌ها', 'سی روز ثبت‌های کوچیک تو رو تا اینجا آورده.'],
      },
      {
        n: 100,
        tone: 'lilac',
        en: ['What a view', 'A hundred days of looking after yourself lie behind you.'],
        fa: ['چه منظره‌ای', 'صد روز مراقبت از خودت رو پشت سر گذاشتی.'],
      },
      {
        n: 365,
        tone: 'sun',
        en: ['The summit', 'You have gathered a whole year of days with Zizu.'],
        fa: ['قله', 'به اندازهٔ یه سالِ تمام، روزهات رو با زیزو گذروندی.'],
      },
    ],
  },
  {
    word: 'streak',
    criterion: { kind: 'streak_days' },
    shape: 'leaf',
    icon: 'flame-leaf',
    badges: [
      {
        n: 3,
        tone: 'mint',
        en: ['Little spark', 'You came back on three days, and the spark caught.'],
        fa: ['جرقهٔ کوچیک', 'سه روز سر زدی و جرقه‌ت گرفت.'],
      },
      {
        n: 7,
        tone: 'sun',
        en: [
          'Warm week',
          'On seven days you looked after yourself, and it stayed warm in between.',
        ],
        fa: ['هفتهٔ گرم', 'هفت روز یه کم به خودت رسیدی و گرماش موند.'],
      },
      {
        n: 14,
        tone: 'rose',
        en: ['Steady glow', 'Fourteen days of care, and the light stayed on.'],
        fa: ['چراغ روشن', 'چهارده روز به خودت رسیدی و چراغ روشن موند.'],
      },
      {
        n: 30,
        tone: 'lilac',
        en: ['Home fire', 'On thirty days you made room for yourself, and the fire kept burning.'],
        fa: ['اجاق گرم', 'سی روز برای خودت وقت گذاشتی و اجاقت گرم موند.'],
      },
    ],
  },
  {
    word: 'weeks',
    criterion: { kind: 'weekly_streak_weeks' },
    shape: 'shield',
    icon: 'calendar',
    badges: [
      {
        n: 4,
        tone: 'mint',
        en: ['Week by week', 'You stopped by four weeks in a row, at your own pace.'],
        fa: ['هفته به هفته', 'چهار هفته پشت سر هم، با سرعت خودت سر زدی.'],
      },
      {
        n: 12,
        tone: 'sky',
        en: ['A whole season', 'Twelve weeks went by, and you were there in each.'],
        fa: ['یه فصل کامل', 'دوازده هفته گذشت و توی همه‌شون بودی.'],
      },
      {
        n: 26,
        tone: 'lilac',
        en: ['Half a year', 'For twenty-six weeks you kept coming back.'],
        fa: ['نیم سال همراهی', 'بیست‌وشش هفته‌ست که هر هفته برمی‌گردی.'],
      },
      {
        n: 52,
        tone: 'sun',
        en: ['Four seasons', 'You and Zizu have met in every week of a year.'],
        fa: ['چهار فصل', 'تو و زیزو توی همهٔ هفته‌های یه سال همدیگه رو دیدین.'],
      },
    ],
  },
  {
    word: 'kinds',
    criterion: { kind: 'distinct_kinds_day' },
    shape: 'star',
    icon: 'sparkle',
    badges: [
      {
        n: 3,
        tone: 'sky',
        en: ['A bit of everything', 'You looked after yourself in three ways in one day.'],
        fa: ['از هر چمن گلی', 'توی یه روز، از سه راه به خودت رسیدی.'],
      },
      {
        n: 5,
        tone: 'rose',
        en: ['Colourful day', 'Five kinds of care found room in a single day.'],
        fa: ['روز رنگارنگ', 'پنج جور مراقبت توی یه روزت جا گرفت.'],
      },
    ],
  },
  {
    word: 'water',
    criterion: { kind: 'kind_days', activity: 'water' },
    shape: 'drop',
    icon: 'drop',
    badges: [
      {
        n: 7,
        tone: 'sky',
        en: ['Little stream', 'On seven days you noted something to drink.'],
        fa: ['جویبار', 'هفت روز نوشیدنی‌هات رو ثبت کردی.'],
      },
      {
        n: 30,
        tone: 'mint',
        en: ['Quiet river', 'Thirty days of sips have become a river.'],
        fa: ['رود آرام', 'جرعه‌های سی روز، یه رود شدن.'],
      },
    ],
  },
  {
    word: 'water-goal',
    criterion: { kind: 'kind_days', activity: 'water_goal' },
    shape: 'shield',
    icon: 'drop',
    badges: [
      {
        n: 1,
        tone: 'sky',
        en: ['Full glass', 'You reached the water goal that you set yourself.'],
        fa: ['لیوان پُر', 'به هدف آبی که خودت گذاشته بودی رسیدی.'],
      },
      {
        n: 14,
        tone: 'lilac',
        en: ['Fresh spring', 'On fourteen days you reached your own water goal.'],
        fa: ['چشمهٔ زلال', 'چهارده روز به هدف آب خودت رسیدی.'],
      },
    ],
  },
  {
    word: 'food',
    criterion: { kind: 'kind_days', activity: 'food' },
    shape: 'round',
    icon: 'heart',
    badges: [
      {
        n: 7,
        tone: 'rose',
        en: ['At the table', 'On seven days you noted what nourished you.'],
        fa: ['سر سفره', 'هفت روز نوشتی چه چیزی به تو نیرو داد.'],
      },
      {
        n: 30,
        tone: 'sand',
        en: ['Kitchen diary', 'Thirty days of meals have a place in your diary.'],
        fa: ['دفتر آشپزخانه', 'غذاهای سی روز توی دفترت جا گرفتن.'],
      },
    ],
  },
  {
    word: 'checkin',
    criterion: { kind: 'kind_days', activity: 'checkin' },
    shape: 'round',
    icon: 'journal',
    badges: [
      {
        n: 1,
        tone: 'lilac',
        en: ['How are you?', 'You told Zizu how you feel for the first time.'],
        fa: ['حالت چطوره؟', 'برای اولین بار از حالت به زیزو گفتی.'],
      },
      {
        n: 14,
        tone: 'sun',
        en: ['Good listener', 'On fourteen days you listened to how you feel.'],
        fa: ['گوش شنوا', 'چهارده روز به حال خودت گوش دادی.'],
      },
    ],
  },
  {
    word: 'sleep',
    criterion: { kind: 'kind_days', activity: 'sleep' },
    shape: 'moon',
    icon: 'moon',
    badges: [
      {
        n: 7,
        tone: 'lilac',
        en: ['Seven nights', 'You noted seven nights, however they went.'],
        fa: ['هفت شب', 'خواب هفت شب رو ثبت کردی، هر طور که گذشت.'],
      },
      {
        n: 30,
        tone: 'sky',
        en: ['Friend of the moon', 'Thirty nights are written in your sleep diary.'],
        fa: ['دوست ماه', 'سی شب توی دفتر خوابت نوشته شده.'],
      },
    ],
  },
  {
    word: 'breathing',
    criterion: { kind: 'kind_days', activity: 'breathing' },
    shape: 'leaf',
    icon: 'wind',
    badges: [
      {
        n: 3,
        tone: 'sky',
        en: ['Gentle breeze', 'On three days you paused to breathe with Zizu.'],
        fa: ['نسیم ملایم', 'سه روز مکث کردی تا با زیزو نفس بکشی.'],
      },
    ],
  },
  {
    word: 'early',
    criterion: { kind: 'kind_days', activity: 'early' },
    shape: 'star',
    icon: 'sun',
    badges: [
      {
        n: 5,
        tone: 'sun',
        en: ['Morning light', 'Five of your mornings began with a little care.'],
        fa: ['سحرخیز', 'پنج صبح رو با یه کم مراقبت از خودت شروع کردی.'],
      },
    ],
  },
  {
    word: 'dose',
    criterion: { kind: 'kind_days', activity: 'dose' },
    shape: 'shield',
    icon: 'pill',
    badges: [
      {
        n: 1,
        tone: 'rose',
        en: ['Safely noted', 'You wrote down a dose, so there is one thing less to remember.'],
        fa: ['خیال راحت', 'یه دوز رو ثبت کردی تا لازم نباشه یادت بمونه.'],
      },
    ],
  },
  {
    word: 'weight',
    criterion: { kind: 'kind_days', activity: 'weight' },
    shape: 'round',
    icon: 'star',
    badges: [
      {
        n: 4,
        tone: 'sand',
        en: ['Just a number', 'You noted your weight on four days, whatever it said.'],
        fa: ['فقط یه عدد', 'چهار روز وزنت رو ثبت کردی، هر عددی که بود.'],
      },
    ],
  },
  {
    word: 'measurement',
    criterion: { kind: 'kind_days', activity: 'measurement' },
    shape: 'shield',
    icon: 'star',
    badges: [
      {
        n: 1,
        tone: 'sand',
        en: ['Getting to know me', 'You took a first measurement, just as you are.'],
        fa: ['آشنایی با خودم', 'اولین اندازه‌ات رو ثبت کردی، همون‌طور که هستی.'],
      },
    ],
  },
];
