/*
 * Shows food suggestions for today, or whatever stands between the person and them. A service
 * holds the picks and reports a status, which selects a gate, an offer to ask, a message that
 * nothing was found, or the picks. Asking runs through the service, while this screen keeps just
 * two flags of its own: a request is under way, and the last one ended offline.
 */
import { type ReactNode, useRef, useState } from 'react';
import { View } from 'react-native';
import { useStore } from 'zustand';
import { useConsent, useNow, useServices } from '@/app/services';
import { ZIZU_HEAD } from '@/features/companion';
import { HINT_CONSENT_PURPOSE } from '@/features/hints';
import { type PlainKey, useTranslator } from '@/i18n';
import { AppText, Button, Card, Errors, Picture, Screen, ScreenHeader, useFocusAfter } from '@/ui';
import type { RouteProps } from '@/ui/navigation';
import { layout } from '../components/layout';
import { Looking, TodaysPicks } from '../suggestions/TodaysPicks';
import { useLogging } from '../suggestions/useLogging';

/** One food for each meal of today, picked only when the person asks. */
export const MealSuggestionsScreen = ({ navigation }: RouteProps<'MealSuggestions'>) => {
  const { t } = useTranslator();
  const { mealSuggestions } = useServices();
  // The returned state is not used. The call subscribes this screen to the store, without which a
  // change there would not render the view below again.
  useStore(mealSuggestions.store);
  const { isOffered } = useConsent(HINT_CONSENT_PURPOSE);
  // Computed from the current time on each render, so the result can change with the day as well
  // as with the store.
  const view = mealSuggestions.today(useNow());
  // Not with the picks: they go at midnight, also while a portion is being chosen.
  const logging = useLogging();
  const [isAsking, setAsking] = useState(false);
  const [isOffline, setOffline] = useState(false);
  const place = useRef<View>(null);
  // The button that asked is gone.
  useFocusAfter(isAsking, place, 'title');

  // Of the outcomes, just 'offline' is kept here, because the others are read from the view's
  // status. A later attempt with another outcome sets the flag back to false.
  const ask = async () => {
    setAsking(true);
    setOffline((await mealSuggestions.suggest()) === 'offline');
    setAsking(false);
  };
  const note = (
    <AppText variant="caption" tone="muted" style={layout.centredText}>
      {t('mealSuggestions.note')}
    </AppText>
  );

  const content = () => {
    // The gate takes precedence over the waiting text, so consent that ends during a request shows
    // at once.
    if (isAsking && view.status !== 'not_allowed') {
      return (
        <ZizuSays text="mealSuggestions.loading">
          <Looking />
        </ZizuSays>
      );
    }
    switch (view.status) {
      case 'not_allowed': {
        // `isOffered` tells the two gates apart: where consent is offered the button opens the
        // consent screen, otherwise it opens the settings.
        const { text, icon, button, to } = GATES[isOffered ? 'consent' : 'signIn'];
        return (
          <ZizuSays text={text}>
            <Button
              icon={icon}
              label={t(button)}
              onPress={() => navigation.navigate(to)}
              testID="suggestions-gate"
            />
          </ZizuSays>
        );
      }
      case 'ask':
        return (
          <>
            <ZizuSays text="mealSuggestions.ask.body">
              <Button
                icon="sparkle"
                label={t('mealSuggestions.suggest')}
                onPress={ask}
                testID="suggestions-ask"
              />
            </ZizuSays>
            {note}
          </>
        );
      case 'nothing':
        // Without a retry there is no button, just the text for that case.
        return view.canRetry ? (
          <ZizuSays text="mealSuggestions.nothing.body">
            <Button kind="secondary" label={t('mealSuggestions.tryAgain')} onPress={ask} />
          </ZizuSays>
        ) : (
          <ZizuSays text="mealSuggestions.nothing.tomorrow" />
        );
      // The key is built from the language and the meals, so a new set of picks mounts afresh and
      // keeps no state of the old one. `logging` is created above and therefore survives that.
      case 'ready':
        return (
          <>
            <TodaysPicks
              key={JSON.stringify([view.lang, view.meals])}
              view={view}
              logging={logging}
            />
            {note}
          </>
        );
    }
  };

  // During a new request the network error and the way to the diary are both hidden; the error
  // returns only if that request ends offline too.
  return (
    <Screen testID="suggestions-screen">
      <View ref={place} style={{ gap: 16 }}>
        <ScreenHeader title={t('mealSuggestions.title')} />
        {content()}
        <Errors keys={isOffline && !isAsking ? ['errors.network'] : []} />
      </View>
      {!isAsking && (
        <View style={{ flexDirection: 'row', justifyContent: 'center' }}>
          <Button
            kind="ghost"
            size="small"
            label={t('mealSuggestions.openDiary')}
            onPress={() => navigation.navigate('NutritionDiary')}
            testID="suggestions-diary"
          />
        </View>
      )}
    </Screen>
  );
};

/**
 * `as const` keeps the route names and text keys as literal types, which `navigate` and `t` can
 * check.
 */
const GATES = {
  consent: {
    text: 'mealSuggestions.gate.body',
    icon: 'sparkle',
    button: 'hints.card.personal',
    to: 'HintConsent',
  },
  signIn: {
    text: 'mealSuggestions.gate.signIn',
    icon: 'settings',
    button: 'hints.consent.openSettings',
    to: 'Settings',
  },
} as const;

/**
 * Takes a key, not a finished text, and translates it here. The live region lets a screen reader
 * announce the text when it changes.
 */
const ZizuSays = ({ text, children }: { text: PlainKey; children?: ReactNode }) => (
  <Card>
    <View style={layout.wideRow}>
      <Picture source={ZIZU_HEAD} width={72} />
      <AppText aria-live="polite" style={layout.grow}>
        {useTranslator().t(text)}
      </AppText>
    </View>
    {children}
  </Card>
);
