/*
 * Draws the companion's card from the day it is given: words for the present moment, a main
 * button, sometimes a second one to postpone, the garden pill and the scene. The kind of moment
 * drives it all, through tables that give the label, the destination and whether it can wait.
 * Pressing the main button either navigates or records a glass, and postponing hands the kind back
 * to the caller. The card itself keeps no state.
 */
import { useEffect } from 'react';
import { View, type ViewStyle } from 'react-native';
import { useDigits } from '@/app/services';
import { ZizuSceneArt } from '@/features/companion';
import { useFeedback } from '@/features/feedback';
import type { MomentKind, ZizuMoment } from '@/features/nudges';
import { type PlainKey, shapeDigits, useTranslator } from '@/i18n';
import { AppText, radii, spacing, Touchable, useFontScale, usePalette } from '@/ui';
import { type Destination, useNavigation } from '@/ui/navigation';
import type { CompanionDay } from '../day';
import { momentWords } from '../moment';
import { GardenPill } from './GardenPill';
import { SmallButton } from './SmallButton';

/** Zizu, what he suggests now, and the button that does it. */
export const CompanionCard = (day: CompanionDay) => {
  const { t } = useTranslator();
  const digits = useDigits();
  const fontScale = useFontScale();
  const { primary, primarySoft } = usePalette();
  const { title, line } = momentWords(day.moment, day.water, t);
  const play = useFeedback();
  const hasDrunk = day.moment.kind === 'drank';
  // Depends on the flag and not on the moment, so drawing the card again while the kind stays
  // "drank" does not repeat the feedback. It plays again once the kind has changed and come back,
  // and also when the card is first shown in that state.
  useEffect(() => {
    if (hasDrunk) play('care');
  }, [hasDrunk, play]);
  // The basis of the words grows with the text size, 100 at normal and 200 at double, which pushes
  // the scene onto its own line once both no longer fit.
  return (
    <View style={[CARD, { backgroundColor: primarySoft }]}>
      <View style={[WORDS, { flexBasis: 100 * fontScale }]}>
        <View style={LABEL}>
          <View style={[DOT, { backgroundColor: primary }]} />
          <AppText variant="caption" weight="bold" tone="accent" style={{ flexShrink: 1 }}>
            {t('home.zizu.label')}
          </AppText>
        </View>
        <AppText variant="heading" testID="home-zizu-title">
          {title}
        </AppText>
        <AppText variant="caption" tone="muted" testID="home-zizu-body">
          {shapeDigits(line, digits)}
        </AppText>
        <Actions {...day} />
        <GardenPill {...day.garden} />
      </View>
      <Scene kind={day.moment.kind} />
    </View>
  );
};

const Actions = ({ moment, snooze, drinkGlass }: CompanionDay) => {
  const { t } = useTranslator();
  const navigation = useNavigation();
  // The label and the test ID follow the kind, so the same button changes its meaning from one
  // moment to the next.
  const { label, testID } = MAIN_BUTTONS[moment.kind];
  const to = destinationOf(moment);
  // Without a destination the press logs a glass in place, which happens only for "thirsty"; every
  // other kind opens a screen.
  const act = to ? () => navigation.navigate(...to) : drinkGlass;
  return (
    <View style={ACTIONS}>
      <SmallButton primary label={t(label)} onPress={act} testID={testID} />
      {CAN_WAIT.has(moment.kind) && (
        <SmallButton
          label={t('home.zizu.later')}
          onPress={() => snooze(moment.kind)}
          testID="home-zizu-later"
        />
      )}
    </View>
  );
};

/**
 * The picture is a button too, and opens the companion's room whatever the moment is. The scene
 * name is built from the kind, so each kind needs a scene called `home-` and its name.
 */
const Scene = ({ kind }: { kind: MomentKind }) => {
  const { t } = useTranslator();
  const navigation = useNavigation();
  return (
    <Touchable
      label={t('home.companion.open')}
      onPress={() => navigation.navigate('CompanionRoom')}
      testID="open-companion"
      style={(pressed) => pressed && { opacity: 0.85 }}
    >
      <ZizuSceneArt scene={`home-${kind}`} size={SCENE_SIZE} />
    </Touchable>
  );
};

/**
 * Typed over every kind, so a new moment does not compile until it has a label here.
 */
const MAIN_BUTTONS: Record<MomentKind, { label: PlainKey; testID: string }> = {
  thirsty: { label: 'home.zizu.water.drank', testID: 'home-zizu-drank' },
  drank: { label: 'home.zizu.drank.cta', testID: 'home-zizu-water' },
  hungry: { label: 'home.zizu.hungry.log', testID: 'home-zizu-log-meal' },
  rest: { label: 'home.zizu.rest.cta', testID: 'home-zizu-breathe' },
  bedtime: { label: 'home.zizu.bedtime.cta', testID: 'home-zizu-sleep' },
  idle: { label: 'home.companion.open', testID: 'home-zizu-room' },
};

/** Null where the button itself does what is suggested. */
const destinationOf = (moment: ZizuMoment): Destination | null =>
  moment.kind === 'hungry' ? ['NutritionDiary', { meal: moment.meal }] : DESTINATIONS[moment.kind];

/**
 * "hungry" is excluded because its destination carries the meal, which is known only from the
 * moment itself.
 */
const DESTINATIONS: Record<Exclude<MomentKind, 'hungry'>, Destination | null> = {
  thirsty: null,
  drank: ['Water'],
  rest: ['Breathing'],
  bedtime: ['Sleep'],
  idle: ['CompanionRoom'],
};

/**
 * "drank" and "idle" are left out, so they show no button to postpone them.
 */
const CAN_WAIT: ReadonlySet<MomentKind> = new Set(['thirsty', 'hungry', 'rest', 'bedtime']);

const SCENE_SIZE = 128;

// With very large text Zizu sits below his words.
const CARD: ViewStyle = {
  flexDirection: 'row',
  flexWrap: 'wrap',
  alignItems: 'center',
  justifyContent: 'center',
  padding: spacing.md,
  paddingEnd: 6,
  borderRadius: radii.xl,
};

/**
 * The basis is missing here because it depends on the font scale and is added when the card is
 * drawn.
 */
const WORDS: ViewStyle = {
  flexGrow: 1,
  flexShrink: 1,
  alignSelf: 'stretch',
  justifyContent: 'center',
  gap: 4,
};

const LABEL: ViewStyle = { flexDirection: 'row', alignItems: 'center', gap: 6 };

/**
 * A radius above half of the width, 3.5, makes the square a full circle.
 */
const DOT: ViewStyle = { width: 7, height: 7, borderRadius: 4 };

/**
 * Wrapping lets the second button move below the first when long labels or large text leave no
 * room.
 */
const ACTIONS: ViewStyle = {
  flexDirection: 'row',
  flexWrap: 'wrap',
  gap: spacing.sm,
  marginTop: 2,
};
