/*
 * Shows the same two translated texts either joined by a line break in one info box or, with
 * `plain`, as two separate foot notes.
 */
import { View } from 'react-native';
import { useTranslator } from '@/i18n';
import { FootNote, InfoNote } from '@/ui';

export const ClinicianNote = ({ plain = false }: { plain?: boolean }) => {
  const { t } = useTranslator();
  const [first, second] = [t('symptoms.notAdvice'), t('symptoms.clinicianNote')];
  if (!plain) return <InfoNote>{[first, second].join('\n')}</InfoNote>;
  return (
    <View>
      <FootNote>{first}</FootNote>
      <FootNote>{second}</FootNote>
    </View>
  );
};
