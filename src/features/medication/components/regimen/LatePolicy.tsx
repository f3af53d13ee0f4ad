/*
 * Shows the one rule for late doses as a card with a lock, a title and an explanation. It takes no
 * props and holds no state, and nothing on it can be pressed. The ring with a dot at its end looks
 * like a chosen radio button but is made of plain views, hidden from screen readers because there
 * is no choice to announce.
 */
import { View } from 'react-native';
import { useTranslator } from '@/i18n';
import { AppText, Card, Group, Icon, usePalette } from '@/ui';

/** The only policy there is: it is told, not chosen. */
export const LatePolicy = () => {
  const { t } = useTranslator();
  const { primary } = usePalette();
  return (
    <Group label={t('medication.regimen.lateSection')}>
      <Card style={{ flexDirection: 'row', alignItems: 'center', padding: 16 }}>
        <Icon name="lock" size={22} color={primary} />
        <View style={{ flex: 1, gap: 2 }}>
          <AppText bold>{t('medication.regimen.fixed')}</AppText>
          <AppText variant="caption" tone="muted">
            {t('medication.regimen.latePolicy')}
          </AppText>
        </View>
        <View
          aria-hidden
          style={{
            alignItems: 'center',
            justifyContent: 'center',
            width: 22,
            height: 22,
            borderWidth: 2,
            borderRadius: 11,
            borderColor: primary,
          }}
        >
          <View style={{ width: 10, height: 10, borderRadius: 5, backgroundColor: primary }} />
        </View>
      </Card>
    </Group>
  );
};
