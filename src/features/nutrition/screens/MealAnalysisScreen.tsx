/*
 * Leads from a list of foods to an analysis of the meal and then logs those foods. Foods come from
 * a search or from a photo estimate, and both end up as lines in one shared state that the later
 * steps correct and adjust. The analysis is computed again from the lines and the cooking style on
 * every render, so the last step shows the current values. If no analysis can be made, an alert
 * replaces the steps.
 */
import { useState } from 'react';
import { View } from 'react-native';
import {
  AppText,
  Button,
  FormFooter,
  Screen,
  ScreenHeader,
  SectionLabel,
  StepHeader,
  useFocusAfter,
  useMoveFocus,
} from '@/ui';
import { type RouteProps, useSystemBack } from '@/ui/navigation';
import { useAddAndLeave } from '../add/useAddAndLeave';
import { FoodFinder } from '../analysis/components/FoodFinder';
import { Results } from '../analysis/components/Results';
import { Adjust, Origins, Unmatched } from '../analysis/components/steps';
import { analyseMeal } from '../analysis/engine';
import { type AnalysisLine, foodsOfScan, itemOfLine, lineOf } from '../analysis/lines';
import { ANALYSIS_PARAMS } from '../analysis/seed';
import { useFoodText } from '../components/useFoodText';
import { useNutritionService } from '../hooks';
import { usePhotoEstimate, usePhotoRoute } from '../photo/hooks';
import { PlatePhoto } from '../photo/PlatePhoto';

/**
 * The texts are endings of keys under `nutrition.analysis`, and `as const` keeps them literal so
 * that the composed keys can be type-checked. A step's number is its index plus one.
 */
const STEPS = [
  { title: 'step1', hint: 'step1HintSearch', button: 'next' },
  { title: 'step2', hint: 'step2Hint', button: 'next' },
  { title: 'step3', hint: null, button: 'showResults' },
  { title: 'step4', hint: null, button: 'addToMeal' },
] as const;

/** From the foods on a plate to its vitamins and minerals, in four steps. */
export const MealAnalysisScreen = ({ navigation }: RouteProps<'MealAnalysis'>) => {
  const { t, language } = useFoodText();
  const [step, setStep] = useState(1);
  const [lines, setLines] = useState<readonly AnalysisLine[]>([]);
  // Names from photos for which no food was found. They never enter the lines, so they are neither
  // analysed nor logged.
  const [unmatched, setUnmatched] = useState<readonly string[]>([]);
  const [style, setStyle] = useState(ANALYSIS_PARAMS.cooking?.defaultStyle ?? 'home');
  const { errors, add } = useAddAndLeave();
  const { matchFood } = useNutritionService();
  const hasPhotoWay = usePhotoRoute() !== null;
  const [dishName, setDishName] = useState('');
  // Turns to 'scan' with the first photo result and stays there, also when searched foods are
  // added to the same meal.
  const [method, setMethod] = useState<'search' | 'scan'>('search');
  const estimate = usePhotoEstimate({
    dishName,
    read: ({ items }) =>
      foodsOfScan(items, ({ name, category }) => matchFood(name, category, language)),
    onFound: (found) => {
      // Added to what is there, so a second photo or an earlier search is not lost. Finds without
      // a line become an empty list, which `flatMap` drops.
      setLines((before) => [...before, ...found.flatMap(({ line }) => line ?? [])]);
      const names = found.flatMap(({ name, line }) => (line ? [] : name));
      // The set removes repeats: with 'rice' there before, finding 'rice' and 'kale' leaves 'rice'
      // and 'kale'. The lines above are not merged in this way.
      setUnmatched((before) => [...new Set([...before, ...names])]);
      setMethod('scan');
      setStep(2);
    },
    onConsentRequired: () => navigation.navigate('FoodScanConsent'),
  });
  const [head, moveFocus] = useMoveFocus('title');
  // Null on the first step, where there is nothing to go back to inside the screen; the header's
  // button then leaves it instead.
  const stepBack = step > 1 ? () => setStep(step - 1) : null;
  useSystemBack(stepBack);
  useFocusAfter(step, head, 'title');

  // The hooks all stand above the early return below, and new ones must too, since React needs the
  // same hooks on every render.
  const analysis = analyseMeal(lines, style, ANALYSIS_PARAMS);
  if (!analysis) {
    return (
      <Screen topInset>
        <ScreenHeader title={t('nutrition.analysis.title')} />
        <AppText role="alert">{t('nutrition.analysis.unavailable')}</AppText>
      </Screen>
    );
  }

  // The fallback satisfies the index type; steps run from 1 to 4 and find their own row.
  const { title, button, ...texts } = STEPS[step - 1] ?? STEPS[0];
  // The first hint depends on whether a photo can be used, as the photo card itself does.
  const hint = step === 1 && hasPhotoWay ? 'step1Hint' : texts.hint;
  const isLast = step === STEPS.length;
  // On the last step the lines become log items in the chosen style and language; before that, the
  // button moves one step on.
  const goOn = () =>
    isLast
      ? add(
          lines.map((line) => itemOfLine(line, style, language)),
          method,
        )
      : setStep(step + 1);
  const finder = <FoodFinder onPick={(food) => setLines([...lines, lineOf(food)])} />;

  // The key mounts the whole content anew at each step, so whatever must outlive a step has to be
  // state of this component, not of a child.
  return (
    <Screen
      // Each step begins at its top.
      key={step}
      topInset
      testID="analysis-screen"
      footer={
        <FormFooter errors={isLast ? errors : []}>
          <Button
            icon={isLast ? 'plus' : undefined}
            label={t(`nutrition.analysis.${button}`)}
            disabled={lines.length === 0}
            onPress={goOn}
            testID="analysis-next"
          />
        </FormFooter>
      }
    >
      <StepHeader step={step} total={STEPS.length} onBack={stepBack ?? navigation.goBack} />
      <View ref={head} style={{ gap: 4 }}>
        <ScreenHeader title={t(`nutrition.analysis.${title}`)} />
        {hint && <AppText tone="muted">{t(`nutrition.analysis.${hint}`)}</AppText>}
      </View>
      {step === 1 && (
        <>
          {hasPhotoWay && (
            <PlatePhoto estimate={estimate} dishName={dishName} onDishName={setDishName} />
          )}
          <SectionLabel>{t('nutrition.analysis.orSearch')}</SectionLabel>
          {finder}
          <AppText bold tone="accent" aria-live="polite">
            {lines.length > 0 ? t('nutrition.analysis.foodsAdded', { count: lines.length }) : ''}
          </AppText>
        </>
      )}
      {step === 2 && (
        <>
          <Origins
            lines={lines}
            onChange={(left) => {
              // The control just used may have gone with its row, so the focus returns to the
              // heading.
              setLines(left);
              moveFocus();
            }}
          />
          <Unmatched
            names={unmatched}
            onChange={(left) => {
              setUnmatched(left);
              moveFocus();
            }}
          />
          {finder}
        </>
      )}
      {step === 3 && <Adjust lines={lines} onChange={setLines} style={style} onStyle={setStyle} />}
      {isLast && (
        <>
          <Results analysis={analysis} />
          <Button
            kind="secondary"
            label={t('nutrition.analysis.sources')}
            onPress={() => navigation.navigate('DataSources')}
          />
        </>
      )}
    </Screen>
  );
};
