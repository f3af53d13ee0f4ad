import { useConsent } from '@/app/services';
import { useTranslator } from '@/i18n';
import { openWebPage } from '@/platform/links';
import { AppText, Card, InfoNote, Screen, ScreenHeader, SmallButton } from '@/ui';
import { Later } from '@/ui/navigation';
import { DATA_SOURCES, hasOwnPage } from '../data-sources';

/** How many sources fill the first picture of a tall screen. */
const FIRST = 3;

export const DataSourcesScreen = () => {
  const { t } = useTranslator();
  const hasPhotoEstimate = useConsent('ai_food_scan').isOffered;
  const sources = DATA_SOURCES.filter(({ id }) => id !== 'ai' || hasPhotoEstimate);
  return (
    <Screen testID="data-sources">
      <ScreenHeader title={t('settings.dataSources.title')} />
      <AppText tone="muted">{t('settings.dataSources.intro')}</AppText>
      {sources.slice(0, FIRST).map((source) => (
        <SourceCard key={source.id} source={source} />
      ))}
      <Later>
        {sources.slice(FIRST).map((source) => (
          <SourceCard key={source.id} source={source} />
        ))}
        <InfoNote>{t('settings.dataSources.disclaimer')}</InfoNote>
      </Later>
    </Screen>
  );
};

const SourceCard = ({ source }: { source: (typeof DATA_SOURCES)[number] }) => {
  const { t } = useTranslator();
  const { id, url } = source;
  const name = t(`settings.dataSources.${id}.name`);
  return (
    <Card testID={`source-${id}`} style={{ gap: 8 }}>
      <AppText bold accessibilityRole="header">
        {name}
      </AppText>
      <AppText>{t(`settings.dataSources.${id}.use`)}</AppText>
      <AppText variant="caption" tone="muted">
        {t(`settings.dataSources.${id}.licence`)}
      </AppText>
      {hasOwnPage(source) && (
        <SmallButton
          label={t('settings.dataSources.open', { name })}
          onPress={() => openWebPage(url)}
        />
      )}
    </Card>
  );
};
