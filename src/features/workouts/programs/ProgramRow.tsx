/*
 * Draws one training program as a row with a cover, title, details, optional progress and a button
 * to start or continue it. The row decides nothing itself: the caller supplies the texts, the kind
 * of action and the handlers. Covers are looked up by program id among the bundled images, and a
 * program without one gets a drawn scene instead.
 */
import { View, type ViewStyle } from 'react-native';
import { ZIZU_SCENES, ZizuSceneArt, type ZizuSceneName } from '@/features/companion';
import {
  AppText,
  Button,
  DottedLine,
  Picture,
  ProgressTrack,
  radii,
  SHARE,
  Touchable,
  usePalette,
} from '@/ui';
import { GROW, ROW, useGymStyles, WRAPPING_ROW } from '../components/look';
import { useWorkoutTexts } from '../format';
import type { ProgramSummary } from './records';

/**
 * Vite resolves this at build time into a record from file path to URL. The pattern has to be a
 * literal string, and the paths must match the keys built below.
 */
const COVER_FILES = import.meta.glob<string>('/assets/programs/*.webp', {
  eager: true,
  query: '?url',
  import: 'default',
});

/** By the program's id. */
export const PROGRAM_COVERS = new Map(
  ['first-steps-30', 'gentle-stretch-14', 'legs-glutes-21', 'core-30'].map((id) => [
    id,
    COVER_FILES[`/assets/programs/${id}.webp`],
  ]),
);

type Props = {
  program: ProgramSummary;
  meta: string;
  /**
   * Zero still draws an empty track; only undefined leaves the track out.
   */
  fraction?: number;
  action: 'continue' | 'start';
  onAction: () => void;
  /** Makes the row itself a button. */
  press?: { label: string; onPress: () => void };
};

export const ProgramRow = ({ program, meta, fraction, action, onAction, press }: Props) => {
  const { t, list } = useWorkoutTexts();
  const label = t(action === 'start' ? 'workouts.home.startProgram' : 'workouts.home.continue');
  const content = (
    <>
      <ProgramCover {...program} />
      <View style={[GROW, { gap: 2 }]}>
        <AppText weight="extrabold">{program.title}</AppText>
        <DottedLine tone="muted">{meta}</DottedLine>
        {fraction !== undefined && <ProgressTrack fraction={fraction} compact />}
      </View>
    </>
  );
  // The action button stands beside the touchable part, not inside it, so that no button is nested
  // in another.
  return (
    <View style={[useGymStyles().bordered, FRAME]} testID={`program-${program.id}`}>
      {press ? (
        <Touchable {...press} style={(pressed) => [MAIN, pressed && { opacity: 0.85 }]}>
          {content}
        </Touchable>
      ) : (
        <View style={MAIN}>{content}</View>
      )}
      <Button
        size="small"
        kind={action === 'start' ? 'outline' : 'primary'}
        label={label}
        accessibilityLabel={list(label, program.title)}
        onPress={onAction}
      />
    </View>
  );
};

const ProgramCover = ({ id, scene }: ProgramSummary) => {
  // Undefined both for an id that is not in the map and for a listed id whose file was not found.
  const cover = PROGRAM_COVERS.get(id);
  return (
    <View style={[COVER, { backgroundColor: usePalette().primarySoft }]}>
      {cover ? (
        <Picture source={cover} width={60} />
      ) : (
        <ZizuSceneArt scene={sceneOf(scene)} size={56} still />
      )}
    </View>
  );
};

/**
 * Checks own keys only, so an unknown name, or an inherited one such as "toString", falls back to
 * "gym".
 */
const sceneOf = (name: string) =>
  Object.hasOwn(ZIZU_SCENES, name) ? (name as ZizuSceneName) : 'gym';

/**
 * When the button wraps to a second line, it sits at the end of that line.
 */
const FRAME: ViewStyle = { ...WRAPPING_ROW, justifyContent: 'flex-end', padding: 12 };

const MAIN: ViewStyle = { ...ROW, ...SHARE };

const COVER: ViewStyle = {
  width: 60,
  height: 60,
  alignItems: 'center',
  justifyContent: 'center',
  overflow: 'hidden',
  borderRadius: radii.md,
};
