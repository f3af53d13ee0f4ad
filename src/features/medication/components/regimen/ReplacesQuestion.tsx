/*
 * Asks whether a medication takes the place of those already there, and names them. Both buttons
 * report through the same onAnswer: confirming gives true, cancelling gives false, so cancelling
 * is an answer too and not a way to leave the question open.
 */
import { useTranslator } from '@/i18n';
import { ConfirmDialog } from '@/ui';
import { useDisplayName } from '../../hooks';
import type { Medication } from '../../records';

type ReplacesQuestionProps = {
  replaced: readonly Medication[];
  onAnswer: (isReplaced: boolean) => void;
};

/** Both would remind of their doses, and a new brand mostly comes in place of the old one. */
export const ReplacesQuestion = ({ replaced, onAnswer }: ReplacesQuestionProps) => {
  const { t } = useTranslator();
  const nameOf = useDisplayName();
  // Two entries with the same display name are named once: A, A and B become A and B, joined by
  // the separator of the language.
  const names = [...new Set(replaced.map(nameOf))].join(t('medication.listSeparator'));
  return (
    <ConfirmDialog
      title={t('medication.edit.replacesTitle', { names })}
      message={t('medication.edit.replacesBody', { names })}
      cancelLabel={t('medication.edit.replacesNo', { names })}
      confirmLabel={t('medication.edit.replacesYes')}
      isHarmless
      onCancel={() => onAnswer(false)}
      onConfirm={() => onAnswer(true)}
    />
  );
};
