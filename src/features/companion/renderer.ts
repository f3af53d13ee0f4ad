import type { ClipId } from '@design/companion/core';
import type { ComponentType } from 'react';
import type { Preferences } from '@/data/preferences';
import type { ZizuPoseName } from './art';
import type { Breath } from './breath';
import type { CompanionAnimal, CompanionMood } from './moods';

/** A mood that the person has checked in, which Zizu shares. */
export type Feeling = Extract<
  ZizuPoseName,
  'great' | 'good' | 'okay' | 'tired' | 'sad' | 'nauseous' | 'anxious'
>;

export type CompanionRendererProps = {
  animal: CompanionAnimal;
  mood: CompanionMood;
  /** Changes at the start of every reaction. */
  reactionKey: number;
  reactionClip: ClipId;
  reacting: boolean;
  size: number;
  room: 'light' | 'dark';
  reducedMotion: boolean;
  /** Only while the companion breathes with the person. */
  breath?: Breath;
  /** What may be prepared ahead. */
  warmUp?: readonly ClipId[];
  accessory: Preferences['companion_accessory'];
  feeling: Feeling | null;
};

/** Draws the companion inside a square box, and nothing else. */
export type CompanionRenderer = ComponentType<CompanionRendererProps>;
