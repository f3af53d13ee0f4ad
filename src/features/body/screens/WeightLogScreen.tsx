/*
 * Logs or edits a weight and then confirms it. `WeightLog` looks the entry up once and switches
 * between three views: the form, the confirmation after `onLogged`, and a notice when the named
 * entry does not exist. All three sit in the same outer view, where the focus is moved when the
 * view changes.
 */
import { useRef, useState } from 'react';
import { View } from 'react-native';
import { ZizuArt } from '@/features/companion';
import { openWebPage } from '@/platform/links';
import { AppText, Button, Card, Screen, STAYS, useFocusAfter } from '@/ui';
import { goBackOrHome, type RouteProps, useNavigation } from '@/ui/navigation';
import { Heading } from '../components/texts';
import { useBodyService } from '../hooks';
import { getWeightEntry } from '../store';
import { useBodyTexts } from '../useBodyTexts';
import { WeightForm } from '../weights/WeightForm';

export const WEIGHT_ARTICLES_URL = 'https://www.who.int/health-topics/obesity';

/** Logs a new weight, or edits the entry that the route names. */
export const WeightLogScreen = ({ route }: RouteProps<'WeightLog'>) => {
  const entryId = route.params?.entryId;
  // The key makes a change of entry start afresh. Without it, the entry and the view held in state
  // would stay those of the previous id.
  return <WeightLog key={entryId} entryId={entryId} />;
};

const WeightLog = ({ entryId }: { entryId: string | undefined }) => {
  const { db } = useBodyService();
  // Null both for a new weight and, going by the check below, a possible outcome for an id that is
  // not found; so `entryId` is needed to tell the two apart. Being state, the entry stays as it
  // was first read while the form is open.
  const [entry] = useState(() => (entryId === undefined ? null : getWeightEntry(db, entryId)));
  const [view, setView] = useState<'form' | 'saved' | 'gone'>(
    entryId !== undefined && !entry ? 'gone' : 'form',
  );
  const place = useRef<View>(null);
  useFocusAfter(view, place, 'title');
  return (
    <View ref={place} style={{ flex: 1 }}>
      {view === 'form' && <WeightForm entry={entry} onLogged={() => setView('saved')} />}
      {view === 'saved' && <Saved />}
      {view === 'gone' && <Gone />}
    </View>
  );
};

const Gone = () => (
  <Screen testID="weight-not-found">
    <Heading>{useBodyTexts().t('body.log.notFound')}</Heading>
  </Screen>
);

/**
 * The trend button replaces this screen, so going back from the trends does not lead to the
 * confirmation again. Done goes back instead.
 */
const Saved = () => {
  const { t } = useBodyTexts();
  const navigation = useNavigation();
  const articles = t('body.log.savedArticles');
  return (
    <Screen testID="weight-saved-screen">
      <Card style={{ alignItems: 'center' }}>
        <ZizuArt pose="wave" width={96} height={128} animate={false} />
        <Heading variant="title" style={CENTRED} testID="weight-saved">
          {t('body.log.savedTitle')}
        </Heading>
        <AppText tone="muted" style={CENTRED}>
          {t('body.log.savedBody')}
        </AppText>
      </Card>
      <View style={{ gap: 12 }} {...STAYS}>
        <Button
          label={t('body.log.savedTrend')}
          onPress={() => navigation.replace('BodyTrends')}
          testID="weight-saved-trend"
        />
        <Button
          kind="secondary"
          label={articles}
          accessibilityLabel={`${articles}. ${t('body.log.savedArticlesHint')}`}
          onPress={() => openWebPage(WEIGHT_ARTICLES_URL)}
          testID="weight-saved-articles"
        />
        <Button
          kind="ghost"
          label={t('body.log.savedDone')}
          onPress={() => goBackOrHome(navigation)}
          testID="weight-saved-done"
        />
      </View>
    </Screen>
  );
};

/**
 * `as const` keeps the value as the literal `center`, which the text style type asks for; a plain
 * object would widen it to string.
 */
const CENTRED = { textAlign: 'center' } as const;
