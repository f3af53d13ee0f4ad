import { useId } from 'react';
import { View, type ViewStyle } from 'react-native';
import { type PlainKey, useTranslator } from '@/i18n';
import { openWebPage } from '@/platform/links';
import { AppText, type AppTextProps, Touchable } from '@/ui';
import type { Exercise } from '../exercises/records';
import { COMPENDIUM_URL } from '../training/figures';
import { CENTRED } from './look';

type ExerciseTextProps = AppTextProps & { of: Exercise };

/** An exercise's own words, which a screen reader says in the language in which they came. */
export const ExerciseText = ({ of, children, ...text }: ExerciseTextProps) => (
  <AppText {...text}>
    <span lang={of.textLang}>{children}</span>
  </AppText>
);

/** What a control names as its `describedBy`: spoken after its label, never seen. */
export const SpokenHint = ({ id, text }: { id: string; text: PlainKey }) => (
  <AppText id={id} style={{ display: 'none' }}>
    {useTranslator().t(text)}
  </AppText>
);

type TextLinkProps = {
  text: PlainKey;
  hint?: PlainKey;
  onPress: () => void;
  role?: 'link' | 'button';
  look?: AppTextProps;
  testID?: string;
};

/** One centred line that can be pressed. */
export const TextLink = ({ text, hint, role = 'link', look, ...link }: TextLinkProps) => {
  const { t } = useTranslator();
  const hintId = useId();
  return (
    <Touchable
      {...link}
      role={role}
      label={t(text)}
      describedBy={hint && hintId}
      slop={8}
      style={(pressed) => [LINK, pressed && { opacity: 0.7 }]}
    >
      <AppText variant="caption" tone="muted" {...look} style={[CENTRED, look?.style]}>
        {t(text)}
      </AppText>
      {hint && <SpokenHint id={hintId} text={hint} />}
    </Touchable>
  );
};

/** Says where the exercises, their pictures and their energy values are from. */
export const RepdbCredit = () => (
  <TextLink
    text="exercises.credit"
    hint="exercises.creditHint"
    onPress={() => openWebPage(COMPENDIUM_URL)}
    testID="exercise-credit"
  />
);

export const AlertLine = ({ text }: { text: PlainKey }) => (
  <AppText variant="caption" tone="danger" role="alert">
    {useTranslator().t(text)}
  </AppText>
);

export const WaitingLine = ({ text }: { text: PlainKey }) => (
  <AppText tone="muted" role="status">
    {useTranslator().t(text)}
  </AppText>
);

/** A heading with a few muted words at its end. */
export const SectionHead = ({ title, hint }: { title: PlainKey; hint: PlainKey }) => {
  const { t } = useTranslator();
  return (
    <View style={HEAD}>
      <AppText variant="heading" accessibilityRole="header">
        {t(title)}
      </AppText>
      <AppText variant="caption" tone="muted">
        {t(hint)}
      </AppText>
    </View>
  );
};

const LINK: ViewStyle = { alignSelf: 'center', justifyContent: 'center', minHeight: 32 };

const HEAD: ViewStyle = {
  flexDirection: 'row',
  flexWrap: 'wrap',
  alignItems: 'baseline',
  justifyContent: 'space-between',
  columnGap: 12,
};
