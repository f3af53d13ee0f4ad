import type { PlainKey } from '@/i18n';
import type { ListRowProps } from '@/ui';
import type { Destination } from '@/ui/navigation';

export type Row = Pick<ListRowProps, 'icon' | 'art' | 'tint'> & {
  title: PlainKey;
  subtitle: PlainKey;
  to: Destination;
};

export const TOOLS: readonly Row[] = [
  {
    to: ['BodyScan'],
    icon: 'camera',
    tint: 'warm',
    title: 'bodyScan.entry.title',
    subtitle: 'bodyScan.entry.subtitle',
  },
  {
    to: ['Sleep'],
    icon: 'moon',
    title: 'zizuTab.night.title',
    subtitle: 'zizuTab.night.subtitle',
  },
  {
    to: ['Breathing'],
    icon: 'heartPulse',
    title: 'home.breathe.title',
    subtitle: 'zizuTab.breatheHint',
  },
  {
    to: ['Symptoms'],
    icon: 'feeling',
    title: 'zizuTab.feelingHistory.title',
    subtitle: 'zizuTab.feelingHistory.subtitle',
  },
];

export const MORE: readonly Row[] = [
  {
    to: ['Journey'],
    icon: 'trend',
    tint: 'warm',
    title: 'journey.open.title',
    subtitle: 'journey.open.subtitle',
  },
  {
    to: ['CompanionRoom'],
    icon: 'sprout',
    title: 'zizuTab.room.title',
    subtitle: 'zizuTab.room.subtitle',
  },
  {
    to: ['MedicationList'],
    icon: 'history',
    art: 'dose',
    tint: 'warm',
    title: 'home.rows.history.title',
    subtitle: 'home.rows.history.subtitle',
  },
  {
    to: ['Badges'],
    icon: 'medal',
    tint: 'warm',
    title: 'gamification.badges.open',
    subtitle: 'home.rows.badges.subtitle',
  },
  {
    to: ['Share'],
    icon: 'heart',
    art: 'share',
    title: 'share.homeEntry',
    subtitle: 'home.rows.share.subtitle',
  },
];
