import { NavigationContext } from '@react-navigation/native';
import { useCallback, useContext, useEffect, useRef } from 'react';

type Options = {
  /** For an answer that opens a screen: it is dropped too once another screen has covered this one. */
  untilCovered?: boolean;
};

/**
 * Gives `ask(question, onAnswer, onFailure)`. An answer or failure that comes after the person left,
 * or after a newer question was asked, is dropped.
 */
export const useLatestAnswer = ({ untilCovered = false }: Options = {}) => {
  const navigation = useContext(NavigationContext);
  const latest = useRef<Promise<unknown> | null>(null);
  useEffect(() => {
    const forget = () => {
      latest.current = null;
    };
    // A screen that was closed stays drawn while it slides out.
    const stops = [
      navigation?.addListener('beforeRemove', forget),
      untilCovered ? navigation?.addListener('blur', forget) : undefined,
    ];
    return () => {
      forget();
      for (const stop of stops) stop?.();
    };
  }, [navigation, untilCovered]);
  return useCallback(
    <Answer>(
      question: Promise<Answer>,
      onAnswer: (answer: Answer) => void,
      onFailure: (error: unknown) => void = () => {},
    ): void => {
      latest.current = question;
      question.then(
        (answer) => latest.current === question && onAnswer(answer),
        (error) => latest.current === question && onFailure(error),
      );
    },
    [],
  );
};
