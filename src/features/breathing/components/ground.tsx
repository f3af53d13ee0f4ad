/*
 * Provides the text, buttons and rhythm steps that stay readable on the breathing screen's
 * coloured ground. The colour scheme picks one set of names from a table; useGround turns the
 * ground and foreground into palette colours and leaves the text tones as names. The controls here
 * take their colours from that hook, so a change to the table reaches them together.
 */
import { BREATH_PHASES, type BreathPhase } from '@design/companion/core';
import { memo } from 'react';
import { View, type ViewStyle } from 'react-native';
import { useTranslator } from '@/i18n';
import {
  AppText,
  type AppTextProps,
  Icon,
  type IconName,
  MIN_TOUCH,
  radii,
  sizes,
  Touchable,
  usePalette,
  useResolvedColorScheme,
} from '@/ui';
import { BREATH_RHYTHM_SECONDS } from '../timer';

// The breathing screen lies on a coloured ground, on which the usual controls could not be read.

export const useGround = () => {
  const palette = usePalette();
  // The two tones are not looked up, because AppText takes them by name.
  const { ground, foreground, ...tones } = GROUNDS[useResolvedColorScheme()];
  return { ground: palette[ground], foreground: palette[foreground], ...tones };
};

/**
 * The ground's tone comes before the spread, so a caller's own tone wins. The style comes after it
 * and merges the caller's, which would otherwise replace the centring.
 */
export const GroundText = ({ muted = false, ...text }: AppTextProps & { muted?: boolean }) => {
  const { tone, mutedTone } = useGround();
  return (
    <AppText
      tone={muted ? mutedTone : tone}
      {...text}
      style={[{ textAlign: 'center' }, text.style]}
    />
  );
};

type Pressed = { label: string; onPress: () => void; testID?: string };

/**
 * A solid button swaps the two colours: it is filled with the foreground and its text takes the
 * colour of the ground. The label goes to the Touchable as well as into the visible text.
 */
export const GroundButton = ({ solid = false, ...button }: Pressed & { solid?: boolean }) => {
  const { ground, foreground } = useGround();
  return (
    <Touchable
      {...button}
      style={(pressed) => [
        BUTTON,
        solid ? { borderColor: foreground, backgroundColor: foreground } : outlined(foreground),
        pressed && { opacity: 0.8 },
      ]}
    >
      <GroundText bold style={{ color: solid ? ground : foreground }}>
        {button.label}
      </GroundText>
    </Touchable>
  );
};

type GroundIconButtonProps = Pressed & { icon: IconName; disabled?: boolean };

/**
 * The icon has no visible text, so the label passed on to the Touchable is what names the button.
 * A disabled one is dimmed, and when pressed as well takes the later opacity of 0.4.
 */
export const GroundIconButton = ({ icon, ...button }: GroundIconButtonProps) => {
  const { foreground } = useGround();
  return (
    <Touchable
      {...button}
      slop={4}
      style={(pressed) => [
        ROUND,
        outlined(foreground),
        pressed && { opacity: 0.8 },
        button.disabled && { opacity: 0.4 },
      ]}
    >
      <Icon name={icon} size={20} strokeWidth={2.2} color={foreground} />
    </Touchable>
  );
};

/**
 * Memoised because the running screen renders again as the seconds pass, while the current phase
 * changes less often. Without a current phase no step is highlighted, as in the setup and in a
 * pause.
 */
export const RhythmSteps = memo(({ current }: { current?: BreathPhase['phase'] }) => {
  const { t } = useTranslator();
  const { accentSoft } = usePalette();
  const { foreground, mutedTone } = useGround();
  const textOf = (phase: BreathPhase['phase']) =>
    t(`breathing.steps.${phase}`, { seconds: BREATH_RHYTHM_SECONDS[phase] });
  // Offered to screen readers as one image, whose label joins the texts of the steps, instead of
  // as separate pieces.
  return (
    <View
      role="img"
      aria-label={BREATH_PHASES.map(textOf).join(t('medication.listSeparator'))}
      style={STEPS}
    >
      {BREATH_PHASES.map((phase) => (
        <View
          key={phase}
          style={[
            STEP,
            phase === current
              ? { borderColor: accentSoft, backgroundColor: accentSoft }
              : { borderColor: `${foreground}4D` },
          ]}
        >
          <AppText variant="label" tone={phase === current ? 'warm' : mutedTone}>
            {textOf(phase)}
          </AppText>
        </View>
      ))}
    </View>
  );
});

/**
 * Ground and foreground are keys of the palette, not colours. The tones must suit the same ground,
 * so change the four of a scheme together.
 */
const GROUNDS = {
  light: {
    ground: 'primary',
    foreground: 'inkInverse',
    tone: 'onAccent',
    mutedTone: 'onAccentMuted',
  },
  dark: { ground: 'primarySoft', foreground: 'ink', tone: 'default', mutedTone: 'muted' },
} as const;

/**
 * The appended hex digits are alpha, about 30 % for the border and 8 % for the fill. This needs a
 * six-digit hex foreground.
 */
const outlined = (foreground: string): ViewStyle => ({
  borderColor: `${foreground}4D`,
  backgroundColor: `${foreground}14`,
});

/**
 * Has to stand above the styles below, which spread it while the module loads. It sets a border
 * width but no colour, so each user adds one.
 */
const PILL: ViewStyle = {
  alignItems: 'center',
  justifyContent: 'center',
  borderWidth: 1,
  borderRadius: radii.pill,
};

/**
 * Buttons share a row by growing from at least 120 and wrap when the row is too narrow.
 */
const BUTTON: ViewStyle = {
  ...PILL,
  flexGrow: 1,
  minWidth: 120,
  minHeight: sizes.cta,
  maxWidth: '100%',
  paddingHorizontal: 24,
};

const ROUND: ViewStyle = { ...PILL, width: MIN_TOUCH, height: MIN_TOUCH };

const STEPS: ViewStyle = {
  flexDirection: 'row',
  flexWrap: 'wrap',
  justifyContent: 'center',
  gap: 8,
};

const STEP: ViewStyle = { ...PILL, paddingHorizontal: 14, paddingVertical: 6 };
