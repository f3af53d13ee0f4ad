import { View, type ViewStyle } from 'react-native';
import { usePreferences, useServices } from '@/app/services';
import { useTranslator } from '@/i18n';
import {
  AppText,
  type ColorScheme,
  Icon,
  palettes,
  RadioGroup,
  SHARE,
  spacing,
  type ThemePreference,
  Touchable,
  usePalette,
} from '@/ui';

const THEMES = ['system', 'light', 'dark'] as const satisfies readonly ThemePreference[];

/** Three cards, each with a miniature of the screens as they look in that theme. */
export const ThemeChoice = () => {
  const { t } = useTranslator();
  const palette = usePalette();
  const { preferences } = useServices();
  const { theme } = usePreferences();
  return (
    <RadioGroup
      label={t('settings.theme.label')}
      style={{ flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm }}
    >
      {THEMES.map((value) => {
        const isChecked = value === theme;
        const label = t(`settings.theme.${value}`);
        return (
          <Touchable
            key={value}
            role="radio"
            label={label}
            checked={isChecked}
            tabIndex={isChecked ? 0 : -1}
            onPress={() => preferences.set('theme', value)}
            testID={`theme-${value}`}
            style={(pressed) => [
              SHARE,
              TILE,
              {
                borderColor: isChecked ? palette.primary : palette.line,
                backgroundColor: pressed ? palette.surfaceSunken : palette.surface,
              },
            ]}
          >
            <Preview theme={value} />
            <Label isChecked={isChecked}>{label}</Label>
          </Touchable>
        );
      })}
    </RadioGroup>
  );
};

const TILE: ViewStyle = {
  gap: spacing.sm,
  padding: spacing.sm,
  borderWidth: 2,
  borderRadius: 20,
};

/** As high as it is with its check mark, so that nothing moves when the choice does. */
const Label = ({ isChecked, children }: { isChecked: boolean; children: string }) => (
  <View>
    <View style={!isChecked && { opacity: 0 }}>
      <AppText variant="caption" bold tone="accent" style={{ textAlign: 'center' }}>
        <CheckMark /> {children}
      </AppText>
    </View>
    {!isChecked && (
      <View style={{ position: 'absolute', top: 0, start: 0, end: 0 }}>
        <AppText variant="caption" bold style={{ textAlign: 'center' }}>
          {children}
        </AppText>
      </View>
    )}
  </View>
);

// Within the text, so that both wrap as one; there an icon would stand on the line, not amid it.
const CheckMark = () => (
  <View style={{ transform: [{ translateY: 3 }] }}>
    <Icon name="check" size={16} color={usePalette().primary} />
  </View>
);

const Preview = ({ theme }: { theme: ThemePreference }) => (
  <View
    aria-hidden
    style={{
      flexDirection: 'row',
      height: 72,
      overflow: 'hidden',
      borderWidth: 1,
      borderRadius: 12,
      borderColor: usePalette().line,
    }}
  >
    {(theme === 'system' ? (['light', 'dark'] as const) : [theme]).map((scheme) => (
      <Sketch key={scheme} scheme={scheme} />
    ))}
  </View>
);

const Sketch = ({ scheme }: { scheme: ColorScheme }) => {
  const { bg, line, surface } = palettes[scheme];
  return (
    <View style={{ flex: 1, gap: 6, padding: 8, backgroundColor: bg }}>
      <View style={{ width: '60%', height: 8, borderRadius: 4, backgroundColor: line }} />
      <View
        style={{
          width: '80%',
          height: 20,
          borderWidth: 1,
          borderRadius: 6,
          borderColor: line,
          backgroundColor: surface,
        }}
      />
    </View>
  );
};
