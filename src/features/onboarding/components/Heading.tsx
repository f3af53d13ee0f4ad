import { View } from 'react-native';
import { ZizuArt, type ZizuPoseName } from '@/features/companion';
import { AppText, spacing, useFontScale, webStyle } from '@/ui';

type HeadingProps = { title: string; lead?: string; centred?: boolean };

export const Heading = ({ title, lead, centred = false }: HeadingProps) => {
  const style = [BALANCED, centred && ({ textAlign: 'center' } as const)];
  return (
    <View style={{ gap: spacing.sm }}>
      <AppText variant="display" role="heading" style={style}>
        {keepTogether(title)}
      </AppText>
      {lead && (
        <AppText tone="muted" style={style}>
          {lead}
        </AppText>
      )}
    </View>
  );
};

type ZizuHeadingProps = { title: string; lead?: string; pose: ZizuPoseName };

/** A heading that Zizu stands beside, or above where the letters need the whole width. */
export const ZizuHeading = ({ title, lead, pose }: ZizuHeadingProps) => (
  <View style={{ flexDirection: 'row', flexWrap: 'wrap-reverse', alignItems: 'center', gap: 16 }}>
    <View style={{ flexGrow: 1, flexShrink: 1, flexBasis: LONGEST_WORD * useFontScale() }}>
      <Heading title={title} lead={lead} />
    </View>
    <ZizuArt pose={pose} width={84} height={112} animate={false} />
  </View>
);

const LONGEST_WORD = 200;

// Lines of like length, and no last word alone on its own.
const BALANCED = webStyle({ textWrap: 'balance' });

/** Browsers would end a line in the middle of "GLP-1". */
const keepTogether = (text: string): string => text.replace(/-(?=\d)/g, '-\u2060');
