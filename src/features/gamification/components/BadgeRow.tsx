/*
 * Lays out an earned badge as a tile of art beside its name, description and optional note, and
 * joins the same words into one label for the whole row.
 */
import { View } from 'react-native';
import { useLanguage } from '@/i18n';
import { AppText, createStyles, radii } from '@/ui';
import type { BadgeRecord } from '../catalog';
import { badgeDescription, badgeName, spoken } from '../format';
import { BadgeArt } from './BadgeArt';

/** An earned badge with its words, which a screen reader says as one. */
export const BadgeRow = ({ badge, note = null }: { badge: BadgeRecord; note?: string | null }) => {
  const language = useLanguage();
  const styles = useStyles();
  const name = badgeName(badge, language);
  const description = badgeDescription(badge, language);
  // The label drops one closing full stop from the description, because spoken joins its parts
  // with ". ": the texts "A", "B." and "C" give "A. B. C" and not "A. B.. C". An empty description
  // or a null note is left out of both the label and the visible texts.
  return (
    <View
      role="img"
      aria-label={spoken(name, description.replace(/\.$/, ''), note)}
      testID={`badge-${badge.id}`}
      style={styles.row}
    >
      <View style={styles.tile}>
        <BadgeArt art={badge.art} earned size={48} />
      </View>
      <View style={styles.texts}>
        <AppText bold>{name}</AppText>
        {description !== '' && (
          <AppText variant="caption" tone="muted">
            {description}
          </AppText>
        )}
        {note && (
          <AppText variant="caption" tone="accent" weight="semibold">
            {note}
          </AppText>
        )}
      </View>
    </View>
  );
};

const useStyles = createStyles(({ primarySoft }) => ({
  row: { flexDirection: 'row', alignItems: 'center', gap: 14 },
  tile: {
    alignItems: 'center',
    justifyContent: 'center',
    width: 60,
    height: 60,
    borderRadius: radii.md,
    backgroundColor: primarySoft,
  },
  texts: { flex: 1, gap: 2 },
}));
