/*
 * Lets somebody say where an injection went, by a list of sites or by a button that calls
 * onPickOnZizu. The chosen site is held by the parent: a pick goes out through onPick and comes
 * back as the site prop, which fills the announced line, marks the option in the list and brings
 * up the link that clears it.
 */
import { View } from 'react-native';
import { useTranslator } from '@/i18n';
import { AppText, Button, Chip, Choices, Group, LinkButton, Panel, useMoveFocus } from '@/ui';
import { placeLabel } from '../../injection-sites/places';
import { INJECTION_SITES, type InjectionSite } from '../../records';

type SitePanelProps = {
  site: InjectionSite | null;
  /**
   * Shown only as a chip beside the heading; it is never selected by itself. Null leaves the chip
   * out.
   */
  lastSite: InjectionSite | null;
  onPick: (site: InjectionSite | null) => void;
  onPickOnZizu: () => void;
};

/** Where the injection went. */
export const SitePanel = ({ site, lastSite, onPick, onPickOnZizu }: SitePanelProps) => {
  const { t } = useTranslator();
  const [sites, moveFocus] = useMoveFocus('control');
  // Once the parent has set the site to null, the link that was pressed is no longer rendered.
  // Focus goes to the list of sites, or it would be left on a control that is gone.
  const clear = () => {
    onPick(null);
    moveFocus();
  };
  return (
    <Group
      label={t('medication.log.site')}
      trailing={
        lastSite && <Chip label={t('medication.log.lastSite', { site: placeLabel(t, lastSite) })} />
      }
    >
      <Panel>
        <View>
          {/* There before its first text, or screen readers would miss that one. */}
          <View aria-live="polite">
            {site && (
              <AppText bold style={{ marginBottom: 12 }} testID="dose-site">
                {placeLabel(t, site)}
              </AppText>
            )}
          </View>
          <Button
            kind="secondary"
            label={t('medication.site3d.open')}
            onPress={onPickOnZizu}
            testID="dose-site-open"
          />
        </View>
        <AppText variant="caption" tone="muted">
          {t('medication.site3d.orList')}
        </AppText>
        <View ref={sites}>
          <Choices
            label={t('medication.log.site')}
            columns={2}
            onPaper
            options={INJECTION_SITES.map((value) => ({ value, label: placeLabel(t, value) }))}
            selected={site ? [site] : []}
            onSelect={onPick}
          />
        </View>
        {site && (
          <View style={CLEAR}>
            <LinkButton
              label={t('medication.log.clear')}
              accessibilityLabel={t('medication.log.clearSite')}
              onPress={clear}
            />
          </View>
        )}
      </Panel>
    </Group>
  );
};

// Its touch area is taller than its word.
const CLEAR = { marginVertical: -10 } as const;
