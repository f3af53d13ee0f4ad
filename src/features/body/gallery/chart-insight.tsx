/*
 * Renders the insight card in the gallery against a scripted source, so that every answer can be
 * tried by pressing a button. The card's hook reads from an object that plays the source and also
 * carries the two controls `answer` and `allow`. A question stays pending until a button answers
 * it; the answer is then stored under its key, and a raised revision in the store announces the
 * change.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { createObservableStore } from '@/platform/observable';
import { Button, Row } from '@/ui';
import type { GallerySection } from '@/ui/gallery/section';
import { insightTrends } from '../trajectory/facts';
import { InsightCard } from '../trajectory/InsightCard';
import {
  type ChartInsight,
  type InsightSource,
  useChartInsight,
} from '../trajectory/useChartInsight';

export const section: GallerySection = {
  id: 'chart-insight',
  title: 'Chart insight',
  render: () => {
    // `createScriptedHints` goes in as an initialiser, not as a call, so one source is made per
    // mount. A new one at each drawing would forget the permission, the stored answers and the
    // pending question.
    const [hints] = useState(createScriptedHints);
    const [weighIns, setWeighIns] = useState(1);
    const insight = useChartInsight(hints, true, FACTS, `weigh-in ${weighIns}`);
    return (
      <View style={{ gap: 18 }}>
        <InsightCard insight={insight} digits="latin" onPersonalise={hints.allow} />
        <Row>
          {ANSWERS.map((answer) => (
            <Button
              key={answer.source}
              kind="outline"
              size="small"
              label={`Answer: ${answer.source}`}
              onPress={() => hints.answer(answer)}
            />
          ))}
          <Button
            kind="outline"
            size="small"
            label="New weigh-in"
            onPress={() => setWeighIns(weighIns + 1)}
          />
        </Row>
      </View>
    );
  },
};

type Answer = Awaited<ReturnType<InsightSource['askChartInsight']>>;

const FACTS = insightTrends({ now: 0, trend: [], mass: [], fat: [], overlay: [] });

const ANSWERS: readonly Answer[] = [
  { source: 'ai', text: 'Your trend eased down a little in the last two weeks.' },
  { source: 'none' },
  { source: 'unavailable' },
];

/** Answers when a button tells it to. */
const createScriptedHints = () => {
  const store = createObservableStore({ revision: 0 });
  const changed = () => store.setState(({ revision }) => ({ revision: revision + 1 }));
  const stored = new Map<string, ChartInsight>();
  let isAllowed = false;
  // Does nothing until a question is asked. Each question replaces it, so a button settles the
  // latest one only; pressing again after that changes nothing, as a promise resolves once.
  let waiting = (_answer: Answer) => {};
  const source: InsightSource = {
    store,
    aiAllowed: () => isAllowed,
    chartInsight: (key) => stored.get(key) ?? null,
    askChartInsight: async (_facts, key) => {
      const answer = await new Promise<Answer>((resolve) => {
        waiting = resolve;
      });
      // `none` is kept as an answer, but `unavailable` is not, so `chartInsight` goes on giving
      // null for that key. Storing comes before `changed`, so that whoever the revision wakes
      // finds the answer.
      if (answer.source !== 'unavailable') stored.set(key, answer);
      changed();
      return answer;
    },
  };
  return {
    ...source,
    answer: (answer: Answer) => waiting(answer),
    allow: () => {
      isAllowed = true;
      changed();
    },
  };
};
