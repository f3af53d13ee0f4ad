/** The scene is a painting, the same in light and dark. */
export const LAND = {
  ink: '#5A3420',
  inkSoft: '#7B5540',
  count: '#B5653A',
  signInk: '#FFF6E8',
  sky: ['#FBEBD2', '#F7DDB8'],
  ground: ['#F9E4BC', '#F2D39E'],
  road: '#C99668',
  roadLight: '#DDB58A',
  roadWalked: '#EBCBA2',
  roadShade: '#8A5A3555',
  print: '#B5855C',
  wood: '#9E6039',
  woodDark: '#7E4A2A',
  leaf: '#6FA85A',
  leafDark: '#4F8A45',
  rock: '#A9A39D',
  rockDark: '#8C8680',
} as const;

export const SCENE_HEIGHT = 1560;
