import type { Ref } from 'react';
import type { Mood } from '@/features/symptoms';
import type { DayPart, GardenKind, GardenLeaf, GiftId, PerKind, WiltLevel } from './vocabulary';

/** What a stage shows. Each member stays the same object for as long as its inputs do. */
export type GardenView = {
  part: DayPart;
  /** As they are drawn, 0 to 5: wilting has already lowered them. */
  stages: PerKind;
  wilt: PerKind<WiltLevel>;
  gifts: readonly GiftId[];
  waiting: readonly GardenLeaf[];
  mood: Mood | null;
  /** The day is hard, or much has wilted. */
  low: boolean;
};

/** What the screen asks of the stage that is shown. */
export type GardenStageHandle = {
  act: (action: 'drink' | 'cheer') => void;
  /** A place was chosen outside the stage. Only the 3D stage walks Zizu there. */
  visit?: (kind: GardenKind) => void;
};

/** Both stages take these. Keyboard and screen reader are served by the screen, over either. */
export type GardenStageProps = GardenView & {
  width: number;
  /** The panel's rounded corners cover the lowest part of it. */
  height: number;
  selected: GardenKind | null;
  onSelect: (kind: GardenKind | null) => void;
  onArrived: (kind: GardenKind) => void;
  /** A leaf that is no longer waiting is ignored. */
  onPick: (leaf: Pick<GardenLeaf, 'id'>) => void;
  onZizu: () => void;
  ref?: Ref<GardenStageHandle>;
};
