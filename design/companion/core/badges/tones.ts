/*
 * Gives the colours of a badge for a tone and a light or dark room. The tone's own colours pass
 * through unchanged, while the ghost colours are mixed on each call from the tone and the neutral
 * colours of the room. A changed tone therefore changes its ghost too, with no second table to
 * keep in step.
 */
import { mixHex, type Scheme } from '../themes/colors';

export const BADGE_TONES = ['mint', 'sky', 'sun', 'rose', 'lilac', 'sand'] as const;

export type BadgeTone = (typeof BADGE_TONES)[number];

/**
 * Rim and face belong to the badge's body, icon and accent to the two roles of an icon's parts,
 * and hi to its highlights.
 */
type ToneColors = Readonly<Record<'rim' | 'face' | 'icon' | 'accent' | 'hi' | 'line', string>>;

/** The ghost colours are those of a badge not yet earned: the tone, faded toward the screen. */
export type BadgeColors = ToneColors &
  Readonly<Record<'ghostRim' | 'ghostFace' | 'ghostLine' | 'bud', string>>;

/**
 * Only rim, face and line are mixed, each with its counterpart in the room: mint's light rim
 * #9ED9BC goes with #EEEAE4. The bud takes no part of the tone, so it is the same for all tones in
 * one room. The result is a new object, and the tables stay untouched.
 */
export const badgeColors = (tone: BadgeTone, room: Scheme): BadgeColors => {
  const own = BADGE_TONE_COLORS[room][tone];
  const around = BADGE_ROOM_COLORS[room];
  return {
    ...own,
    ghostRim: mixHex(own.rim, around.rim, 0.62),
    ghostFace: mixHex(own.face, around.face, 0.55),
    ghostLine: mixHex(own.line, around.line, 0.55),
    bud: around.bud,
  };
};

/**
 * The contrast turns round between the rooms: in the light one the icon is darker than its face,
 * in the dark one lighter. A tone needs an entry in both, or the Record type does not compile.
 */
const BADGE_TONE_COLORS: Record<Scheme, Record<BadgeTone, ToneColors>> = {
  light: {
    mint: {
      rim: '#9ED9BC',
      face: '#E8F7EE',
      icon: '#2C6E51',
      accent: '#6BBE94',
      hi: '#FFFFFF',
      line: '#2D5444',
    },
    sky: {
      rim: '#A9D2F0',
      face: '#EBF5FD',
      icon: '#285F8F',
      accent: '#6FAEDD',
      hi: '#FFFFFF',
      line: '#28496A',
    },
    sun: {
      rim: '#F6D27E',
      face: '#FFF6DC',
      icon: '#8A5A0E',
      accent: '#F0B13E',
      hi: '#FFFFFF',
      line: '#664513',
    },
    rose: {
      rim: '#F4B6C2',
      face: '#FEEFF2',
      icon: '#9C3A55',
      accent: '#EC8AA0',
      hi: '#FFFFFF',
      line: '#713044',
    },
    lilac: {
      rim: '#CDBDF0',
      face: '#F4EFFD',
      icon: '#5A429C',
      accent: '#A68DE0',
      hi: '#FFFFFF',
      line: '#45367A',
    },
    sand: {
      rim: '#E3CBA6',
      face: '#FBF3E7',
      icon: '#76552B',
      accent: '#C9A06A',
      hi: '#FFFFFF',
      line: '#574026',
    },
  },
  dark: {
    mint: {
      rim: '#4E9C7A',
      face: '#1E3A2E',
      icon: '#AEEBCB',
      accent: '#5FBF93',
      hi: '#E9FFF3',
      line: '#BDEFD5',
    },
    sky: {
      rim: '#4F86B5',
      face: '#1B2E41',
      icon: '#B0D8F6',
      accent: '#5E9ED3',
      hi: '#EEF7FF',
      line: '#C2E0F8',
    },
    sun: {
      rim: '#C49A3E',
      face: '#382C15',
      icon: '#FFDB8A',
      accent: '#E2B24F',
      hi: '#FFF6DE',
      line: '#FFE6A8',
    },
    rose: {
      rim: '#B86579',
      face: '#3B2129',
      icon: '#F8C0CC',
      accent: '#DD8499',
      hi: '#FFF0F3',
      line: '#FAD0D9',
    },
    lilac: {
      rim: '#8A73C4',
      face: '#2B2341',
      icon: '#D6CAF7',
      accent: '#A891E6',
      hi: '#F6F2FF',
      line: '#DFD5FA',
    },
    sand: {
      rim: '#A8855A',
      face: '#392E21',
      icon: '#F0DBB9',
      accent: '#C9A06A',
      hi: '#FFF8EC',
      line: '#F2E2C8',
    },
  },
};

/**
 * What a ghost fades into. Each mixed part needs its key here in both rooms.
 */
const BADGE_ROOM_COLORS = {
  light: { face: '#FBF9F6', rim: '#EEEAE4', line: '#7A736B', bud: '#7DB98A' },
  dark: { face: '#24221F', rim: '#3A3632', line: '#A49C92', bud: '#7FC495' },
};
