/*
 * Holds the fixed table of colours that gives a room the character of its animal, with one set for
 * the light scheme and one for the dark. A reader picks the animal first and the scheme second,
 * and from then on hands around that one flat theme. roomWallAt works this way: it takes a theme,
 * reads the scheme out of it to choose a veil, and mixes the veil into the wall. The colours are
 * written with six hex digits, because mixHex reads them as three pairs.
 */
import type { Scheme } from './colors';

/**
 * The one source of the names. The const assertion keeps them as literals, so the Species type can
 * be drawn from a list that code can also loop over at run time.
 */
export const SPECIES = ['panda', 'penguin', 'turtle', 'koala', 'otter', 'fox', 'sloth'] as const;

/**
 * A name added to SPECIES joins this union at once, and ANIMAL_THEMES then stops compiling until
 * it has an entry for it.
 */
export type Species = (typeof SPECIES)[number];

/** The colours that an animal brings to its room and its share card. */
export type AnimalTheme = Readonly<{
  /**
   * Repeats the key that the theme is stored under, so that a theme handed on alone still tells
   * its scheme. The types do not tie the two together: a wrong value compiles, and roomTint then
   * takes the alpha of the other scheme.
   */
  scheme: Scheme;
  accent: string;
  /**
   * Turns over together with accent: white on a deep accent in the light scheme, nearly black on a
   * pale accent in the dark one. For the light panda, #FFFFFF on #2E6B3A gives a contrast of about
   * 6.4.
   */
  onAccent: string;
  /**
   * Lies between accent and roomWall in brightness, so it is lighter than accent in the light
   * scheme and darker in the dark one.
   */
  accentSoft: string;
  /**
   * The wall before any veil. A short form such as #FFF would break roomWallAt, since mixHex would
   * find no third pair of digits.
   */
  roomWall: string;
  roomFloor: string;
  /**
   * One step away from the floor, with roomLine a further step the same way: darker in the light
   * scheme, lighter in the dark one.
   */
  roomTrim: string;
  roomLine: string;
  roomDecor: string;
  /**
   * Brighter than the wall in both schemes, so that the frame stands out from it.
   */
  windowFrame: string;
  lampGlow: string;
}>;

export type AnimalThemes = Readonly<Record<Scheme, AnimalTheme>>;

/**
 * Readonly binds the compiler only. The objects are not frozen and are shared by their readers, so
 * copy a theme before changing a colour for one room.
 */
export const ANIMAL_THEMES: Readonly<Record<Species, AnimalThemes>> = {
  panda: {
    light: {
      scheme: 'light',
      accent: '#2E6B3A',
      onAccent: '#FFFFFF',
      accentSoft: '#4E8F5A',
      roomWall: '#EEF4E6',
      roomFloor: '#E4D2BA',
      roomTrim: '#CDB79A',
      roomLine: '#8C7A68',
      roomDecor: '#B7D9A8',
      windowFrame: '#FFFDF8',
      lampGlow: '#FFD892',
    },
    dark: {
      scheme: 'dark',
      accent: '#93D49A',
      onAccent: '#10261A',
      accentSoft: '#5E9E68',
      roomWall: '#26302A',
      roomFloor: '#3A3129',
      roomTrim: '#56483A',
      roomLine: '#7D6E5E',
      roomDecor: '#4C6E4C',
      windowFrame: '#4A5448',
      lampGlow: '#FFC870',
    },
  },
  penguin: {
    light: {
      scheme: 'light',
      accent: '#245E8C',
      onAccent: '#FFFFFF',
      accentSoft: '#4C87B6',
      roomWall: '#E8F1F8',
      roomFloor: '#DCD6CF',
      roomTrim: '#C3BCB4',
      roomLine: '#837C78',
      roomDecor: '#AFD0EA',
      windowFrame: '#FFFFFF',
      lampGlow: '#FFDCA0',
    },
    dark: {
      scheme: 'dark',
      accent: '#93C6EE',
      onAccent: '#0D1F2E',
      accentSoft: '#5A8FBA',
      roomWall: '#222C38',
      roomFloor: '#33302E',
      roomTrim: '#4F4A46',
      roomLine: '#7A7470',
      roomDecor: '#3F5C78',
      windowFrame: '#46505C',
      lampGlow: '#FFCE80',
    },
  },
  turtle: {
    light: {
      scheme: 'light',
      accent: '#1C6966',
      onAccent: '#FFFFFF',
      accentSoft: '#3E8F8A',
      roomWall: '#E5F3F0',
      roomFloor: '#E2D5C2',
      roomTrim: '#C9B89F',
      roomLine: '#857868',
      roomDecor: '#A6D8D0',
      windowFrame: '#FFFDF8',
      lampGlow: '#FFD896',
    },
    dark: {
      scheme: 'dark',
      accent: '#7FD3CB',
      onAccent: '#0B2523',
      accentSoft: '#4E9C95',
      roomWall: '#1F3033',
      roomFloor: '#36302A',
      roomTrim: '#52483C',
      roomLine: '#7B6F62',
      roomDecor: '#356662',
      windowFrame: '#435452',
      lampGlow: '#FFC878',
    },
  },
  koala: {
    light: {
      scheme: 'light',
      accent: '#46654F',
      onAccent: '#FFFFFF',
      accentSoft: '#6A8A72',
      roomWall: '#EDF1EA',
      roomFloor: '#DED5C8',
      roomTrim: '#C4B9A8',
      roomLine: '#847A6E',
      roomDecor: '#BFD1BF',
      windowFrame: '#FFFDF8',
      lampGlow: '#FFD99A',
    },
    dark: {
      scheme: 'dark',
      accent: '#AECBB4',
      onAccent: '#16241A',
      accentSoft: '#728F78',
      roomWall: '#293029',
      roomFloor: '#34302A',
      roomTrim: '#50493F',
      roomLine: '#7A7266',
      roomDecor: '#4D6050',
      windowFrame: '#4A5249',
      lampGlow: '#FFC97C',
    },
  },
  otter: {
    light: {
      scheme: 'light',
      accent: '#85501E',
      onAccent: '#FFFFFF',
      accentSoft: '#A8743E',
      roomWall: '#F8EEE3',
      roomFloor: '#DCC6AE',
      roomTrim: '#C4A584',
      roomLine: '#8A715A',
      roomDecor: '#E9C9A2',
      windowFrame: '#FFFDF8',
      lampGlow: '#FFD48A',
    },
    dark: {
      scheme: 'dark',
      accent: '#E3AE78',
      onAccent: '#2B1A0A',
      accentSoft: '#A87A4C',
      roomWall: '#322A22',
      roomFloor: '#3A2E24',
      roomTrim: '#5A4634',
      roomLine: '#806A54',
      roomDecor: '#6E5236',
      windowFrame: '#56493C',
      lampGlow: '#FFC46C',
    },
  },
  fox: {
    light: {
      scheme: 'light',
      accent: '#A0421C',
      onAccent: '#FFFFFF',
      accentSoft: '#C2653A',
      roomWall: '#FAEEE6',
      roomFloor: '#DFCBB6',
      roomTrim: '#C7A88C',
      roomLine: '#8C705C',
      roomDecor: '#F0C2A4',
      windowFrame: '#FFFDF8',
      lampGlow: '#FFD08A',
    },
    dark: {
      scheme: 'dark',
      accent: '#F4A27A',
      onAccent: '#2E1508',
      accentSoft: '#B86C46',
      roomWall: '#33271F',
      roomFloor: '#3A2D25',
      roomTrim: '#5C4536',
      roomLine: '#836A58',
      roomDecor: '#77493A',
      windowFrame: '#58473C',
      lampGlow: '#FFC26A',
    },
  },
  sloth: {
    light: {
      scheme: 'light',
      accent: '#5A6020',
      onAccent: '#FFFFFF',
      accentSoft: '#7B8240',
      roomWall: '#F1F1E3',
      roomFloor: '#DDD0BC',
      roomTrim: '#C4B498',
      roomLine: '#857865',
      roomDecor: '#D3D5A6',
      windowFrame: '#FFFDF8',
      lampGlow: '#FFD58E',
    },
    dark: {
      scheme: 'dark',
      accent: '#C7CC84',
      onAccent: '#202306',
      accentSoft: '#8A9050',
      roomWall: '#2D2E22',
      roomFloor: '#363026',
      roomTrim: '#54493A',
      roomLine: '#7C705E',
      roomDecor: '#5A5E36',
      windowFrame: '#4E4F40',
      lampGlow: '#FFC874',
    },
  },
};
