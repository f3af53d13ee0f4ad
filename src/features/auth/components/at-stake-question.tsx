import { type ReactNode, useCallback, useEffect, useRef, useState } from 'react';
import type { EntriesAtStake } from '@/data/account';
import { useTranslator } from '@/i18n';
import { ConfirmDialog } from '@/ui';
import type { AskToDelete } from '../service';

type Question = { entries: EntriesAtStake; answer: (isYes: boolean) => void };

/** Gives the way to ask before another account's entries are deleted, and the open question. */
export const useAtStakeQuestion = (): [ask: AskToDelete, question: ReactNode] => {
  const [question, setQuestion] = useState<Question | null>(null);
  const open = useRef<Question['answer'] | null>(null);
  const isHere = useRef(false);
  useEffect(() => {
    isHere.current = true;
    return () => {
      isHere.current = false;
      open.current?.(false);
    };
  }, []);

  const ask = useCallback<AskToDelete>((entries) => {
    // A provider can answer long after the person has left, and nothing is deleted unasked.
    if (!isHere.current) return Promise.resolve(false);
    return new Promise((resolve) => {
      const answer = (isYes: boolean) => {
        open.current = null;
        setQuestion(null);
        resolve(isYes);
      };
      open.current = answer;
      setQuestion({ entries, answer });
    });
  }, []);
  return [ask, question && <AtStakeQuestion {...question} />];
};

const AtStakeQuestion = ({ entries: { count, mayBeLastCopy }, answer }: Question) => {
  const { t } = useTranslator();
  return (
    <ConfirmDialog
      title={t(mayBeLastCopy ? 'auth.atStake.titleLast' : 'auth.atStake.title', { count })}
      message={mayBeLastCopy ? t('auth.atStake.bodyLast') : t('auth.atStake.body', { count })}
      cancelLabel={t('auth.atStake.cancel')}
      confirmLabel={t('auth.atStake.confirm')}
      onCancel={() => answer(false)}
      onConfirm={() => answer(true)}
      testID="entries-at-stake"
    />
  );
};
