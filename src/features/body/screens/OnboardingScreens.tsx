// The four steps of the welcome journey that ask about the body. Each stores when the person goes on.
import { type ReactNode, useState } from 'react';
import { View } from 'react-native';
import { useSaving } from '@/app/services';
import { ZizuArt, ZizuSceneArt, ZizuShapeArt } from '@/features/companion';
import { Heading, JourneyHeader, StepScreen, sizeOnPhone } from '@/features/onboarding';
import {
  Button,
  Card,
  Chip,
  Choices,
  RowGroup,
  useAnswerInSight,
  useLayoutDirection,
  VemuIcon,
} from '@/ui';
import { useNavigation } from '@/ui/navigation';
import { ScalePicker } from '../components/pickers';
import { SettingRow } from '../components/SettingRow';
import { heightScale, valueToSave, weightScale } from '../components/scales';
import { Caption } from '../components/texts';
import { SEX_LABELS } from '../format';
import { useBodyService, useBodySettings } from '../hooks';
import { SEXES } from '../records';
import { bmiOf } from '../report/composition';
import { useBodyTexts } from '../useBodyTexts';
import { zizuShapeFrame } from '../weights/ZizuShapeCard';

/**
 * The choice stays in local state until the person goes on. While `sex` is null, so is `save`, and
 * `Step` disables its continue button; skipping remains possible.
 */
export const OnboardingSexScreen = () => {
  const { t } = useBodyTexts();
  const service = useBodyService();
  // Starts from the stored setting, so somebody who comes back to this step finds their answer
  // selected.
  const [sex, setSex] = useState(useBodySettings().sex);
  const title = t('body.journey.sex.title');
  // The picture is not mirrored, and each answer stands below its own sign.
  const sexes = useLayoutDirection() === 'rtl' ? [...SEXES].reverse() : SEXES;
  return (
    <Step
      name="sex"
      picture={(size) => <ZizuSceneArt scene="sex" size={size} />}
      title={title}
      lead={t('body.journey.sex.lead')}
      save={sex && (() => service.setSettings({ sex }))}
    >
      <View testID="journey-sex">
        <Choices
          label={title}
          options={sexes.map((value) => ({ value, label: t(SEX_LABELS[value]) }))}
          selected={sex ? [sex] : []}
          onSelect={setSex}
          columns={2}
          onPaper
        />
      </View>
    </Step>
  );
};

/**
 * Unlike the step before, this one has something to save from the start, because the picker always
 * stands at a value. Going on without moving it stores that value; skipping leaves the setting as
 * it was.
 */
export const OnboardingHeightScreen = () => {
  const { t } = useBodyTexts();
  const service = useBodyService();
  const { heightCm, lengthUnit } = useBodySettings();
  const scale = heightScale(lengthUnit);
  // The state is in centimetres whichever unit is shown; the unit only decides which scale the
  // picker runs on.
  const [cm, setCm] = useState(heightCm ?? scale.start);
  return (
    <Step
      name="height"
      picture={(size) => <ZizuSceneArt scene="height" size={size} />}
      title={t('body.journey.height.title')}
      lead={t('body.journey.height.lead')}
      save={() => service.setSettings({ heightCm: valueToSave(scale, cm, heightCm) })}
    >
      <Card>
        <ScalePicker
          scale={scale}
          value={cm}
          onChange={setCm}
          label={(unit) => t('body.settings.height', { unit })}
          size="large"
          testID="journey-height"
        />
      </Card>
    </Step>
  );
};

/**
 * The picture, the BMI note and the stored weight all follow the picker. When `bmiOf` gives null,
 * the step falls back to a waving figure, the plain lead and no note, so the three must keep
 * testing the same `bmi`.
 */
export const OnboardingWeightScreen = () => {
  const { t, decimal } = useBodyTexts();
  const service = useBodyService();
  const { heightCm, weightUnit } = useBodySettings();
  const scale = weightScale(weightUnit);
  // Somebody who walked back finds their weight again: going on would else overwrite it.
  const [kg, setKg] = useState(() => service.firstWeight()?.weightKg ?? scale.start);
  // Derived once and used for both the BMI and the save, so the BMI on the screen belongs to the
  // weight that gets stored and not to the raw picker value.
  const weightKg = scale.shownStored(kg);
  const bmi = bmiOf(weightKg, heightCm);
  return (
    <Step
      name="weight"
      picture={(size) =>
        bmi === null ? (
          <ZizuArt pose="wave" width={size * 0.75} height={size} />
        ) : (
          <ZizuShapeArt frame={zizuShapeFrame(bmi)} size={size} />
        )
      }
      title={t('body.journey.weight.title')}
      lead={t('body.journey.weight.lead')}
      pictureLead={bmi === null ? undefined : t('body.log.shape.caption')}
      save={() => service.logFirstWeight(weightKg)}
      note={
        bmi !== null && (
          <View style={{ flexDirection: 'row', alignItems: 'center', gap: 10 }}>
            <VemuIcon name="weight" size={32} />
            <Caption style={{ flex: 1 }} testID="journey-bmi">
              {t('body.journey.bmi', { value: decimal(bmi) })}
            </Caption>
          </View>
        )
      }
    >
      <Card>
        <ScalePicker
          scale={scale}
          value={kg}
          onChange={setKg}
          label={(unit) => t('body.log.label', { unit })}
          size="large"
          testID="journey-weight"
        />
      </Card>
    </Step>
  );
};

/**
 * The one step that can be continued without an answer. `save` is a function even while `goal` is
 * null, and then stores null as the goal, which also clears a goal set earlier. Because of that,
 * `isAnswered` has to be passed separately.
 */
export const OnboardingGoalScreen = () => {
  const { t } = useBodyTexts();
  const service = useBodyService();
  // The start weight is passed to the row merely as a suggestion. It does not become the goal
  // unless the row reports it through `onChange`.
  const { goalWeightKg, startWeightKg, weightUnit } = useBodySettings();
  const scale = weightScale(weightUnit);
  const [goal, setGoal] = useState(goalWeightKg);
  return (
    <Step
      name="goal"
      picture={(size) => <ZizuSceneArt scene="goal" size={size} />}
      title={t('body.journey.goal')}
      lead={t('body.journey.goalNote')}
      isAnswered={goal !== null}
      save={() =>
        service.setSettings({ goalWeightKg: goal && valueToSave(scale, goal, goalWeightKg) })
      }
    >
      <RowGroup>
        <View style={{ paddingHorizontal: 16, paddingVertical: 14 }}>
          <Chip label={t('body.journey.withDoctor')} />
        </View>
        <SettingRow
          setting="goalWeightKg"
          label={t('body.journey.doctorGoal')}
          scale={scale}
          value={goal}
          suggested={startWeightKg}
          onChange={setGoal}
          testID="journey-goal"
        />
      </RowGroup>
    </Step>
  );
};

/**
 * The picture's size before `sizeOnPhone` adapts it. What is drawn in the end is the `pictureSize`
 * that `useAnswerInSight` gives back.
 */
const PICTURE = 220;

/**
 * The order of the journey: each `next` is the `here` of the following entry, and the last one
 * leads on to the permissions. `here` tells the header where it stands. To insert a step, change
 * the `next` of the one before it too. `as const` keeps the route names as literal types for
 * `navigate`.
 */
const STEPS = {
  sex: { here: 'OnboardingSex', next: 'OnboardingHeight' },
  height: { here: 'OnboardingHeight', next: 'OnboardingWeight' },
  weight: { here: 'OnboardingWeight', next: 'OnboardingGoal' },
  goal: { here: 'OnboardingGoal', next: 'OnboardingPermissions' },
} as const;

type StepProps = {
  /**
   * Picks the entry in `STEPS` and is also part of the test IDs.
   */
  name: keyof typeof STEPS;
  /**
   * A function because the size is not known until the step has worked out how much room is left;
   * it is not called at all when that is zero.
   */
  picture: (size: number) => ReactNode;
  title: string;
  lead: string;
  /** Takes the lead's place while there is room for the picture that it speaks of. */
  pictureLead?: string;
  /** Null while there is no answer to store. Storing the same answer again changes nothing. */
  save: (() => unknown) | null;
  /** Whether there is one that is stored by going on. */
  isAnswered?: boolean;
  /** The answer. */
  children: ReactNode;
  /**
   * Drawn below the answer and outside the view that is kept in sight.
   */
  note?: ReactNode;
};

/**
 * The common frame of the four steps. Continue runs `save` through `useSaving` and hands it `goOn`
 * as the follow-up; skip calls `goOn` directly, so nothing is stored. Errors from saving appear in
 * the same frame.
 */
const Step = (props: StepProps) => {
  const { name, picture, title, lead, pictureLead = lead, save, children, note } = props;
  const { t } = useBodyTexts();
  const navigation = useNavigation();
  const saving = useSaving();
  const goOn = () => navigation.navigate(STEPS[name].next);
  // Without `isAnswered`, a step counts as answered once it has a `save`. For height and weight
  // that holds from the first render, for sex after a choice. A `pictureSize` of 0 drops the
  // picture, and the heading then returns from `pictureLead` to `lead`.
  const { scroller, answer, pictureSize } = useAnswerInSight(
    props.isAnswered ?? save !== null,
    sizeOnPhone(PICTURE),
  );
  return (
    <StepScreen
      testID={`onboarding-${name}`}
      scrollRef={scroller}
      errors={saving.errors}
      onward={
        <>
          <Button
            label={t('common.continue')}
            disabled={!save}
            onPress={() => save && saving.save(save, goOn)}
            testID={`journey-${name}-continue`}
          />
          {/* The goal is skipped by leaving its row unset. */}
          {name !== 'goal' && (
            <Button
              kind="ghost"
              label={t('body.journey.skip')}
              onPress={goOn}
              testID={`journey-${name}-skip`}
            />
          )}
        </>
      }
    >
      <JourneyHeader here={STEPS[name].here} />
      {pictureSize > 0 && <View style={{ alignItems: 'center' }}>{picture(pictureSize)}</View>}
      <Heading title={title} lead={pictureSize > 0 ? pictureLead : lead} centred />
      <View ref={answer}>{children}</View>
      {note}
    </StepScreen>
  );
};
