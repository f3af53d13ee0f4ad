import { keepPreviousData, useInfiniteQuery, useQuery } from '@tanstack/react-query';
import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { useServices } from '@/app/services';
import { realTimers } from '@/platform/time';
import {
  AppText,
  Button,
  Card,
  InfoNote,
  Screen,
  ScreenHeader,
  TextField,
  useMoveFocus,
} from '@/ui';
import type { RouteProps } from '@/ui/navigation';
import { ExerciseRow } from '../components/ExerciseRow';
import { GROW, ROW } from '../components/look';
import { RepdbCredit, WaitingLine } from '../components/texts';
import { EXERCISE_PAGE } from '../exercises/api';
import {
  ActiveFilters,
  FilterButton,
  FilterSheet,
  type Filters,
  NO_FILTERS,
} from '../exercises/filters';
import { useAdding } from '../exercises/useAdding';
import { equipmentLabel } from '../exercises/vocabulary';
import { useWorkoutTexts } from '../format';
import { KEPT_AN_HOUR } from '../programs/queries';

export const EXERCISE_SEARCH_DEBOUNCE_MS = 300;

const SEARCH_MAX = 100;

export const ExerciseLibraryScreen = ({ navigation }: RouteProps<'ExerciseLibrary'>) => {
  const { t, language } = useWorkoutTexts();
  const { exerciseApi } = useServices();
  const { isAdded, toggle } = useAdding();
  const [text, setText] = useState('');
  const [filters, setFilters] = useState(NO_FILTERS);
  const [isFiltering, setFiltering] = useState(false);
  const [filterButton, moveFocus] = useMoveFocus('control');
  const list = useExerciseList(useSettled(text.trim()), filters);
  const facets = useQuery({
    queryKey: ['exercises', 'facets'],
    queryFn: exerciseApi.facets,
    ...KEPT_AN_HOUR,
  });
  const exercises = list.data?.pages.flatMap(({ items }) => items) ?? [];
  const total = list.data?.pages[0]?.total ?? 0;

  return (
    <>
      <Screen testID="exercise-library">
        <ScreenHeader title={t('exercises.title')} />
        <View style={[ROW, { gap: 8 }]}>
          <View style={GROW}>
            <TextField
              label={t('exercises.search')}
              labelHidden
              icon="search"
              placeholder={t('exercises.searchPlaceholder')}
              value={text}
              onChangeText={setText}
              maxLength={SEARCH_MAX}
              keyboard={{ autoCapitalize: 'none', autoComplete: 'off', enterKeyHint: 'search' }}
              testID="exercise-search"
            />
          </View>
          <View ref={filterButton}>
            <FilterButton filters={filters} onPress={() => setFiltering(true)} />
          </View>
        </View>
        <ActiveFilters
          filters={filters}
          onChange={(left) => {
            setFilters(left);
            moveFocus();
          }}
        />
        {list.isPending && <WaitingLine text="exercises.loading" />}
        {list.isError && exercises.length === 0 && (
          <Card>
            <AppText role="alert">{t('exercises.offline')}</AppText>
            <Button
              kind="secondary"
              label={t('exercises.retry')}
              onPress={() => void Promise.all([list.refetch(), facets.refetch()])}
            />
          </Card>
        )}
        {list.data && (
          <View style={{ gap: 8 }}>
            <AppText variant="caption" tone="muted" role="status" testID="exercise-count">
              {exercises.length > 0 ? t('exercises.count', { count: total }) : t('exercises.empty')}
            </AppText>
            {exercises.map((exercise) => (
              <ExerciseRow
                key={exercise.id}
                exercise={exercise}
                meta={equipmentLabel(exercise, language)}
                onPress={() => navigation.navigate('ExerciseDetail', { id: exercise.id, exercise })}
                trailing={isAdded(exercise) ? 'added' : 'add'}
                action={{
                  label: t(
                    isAdded(exercise) ? 'exercises.removeFromToday' : 'exercises.addToToday',
                    {
                      title: exercise.title,
                    },
                  ),
                  onPress: () => toggle(exercise),
                }}
              />
            ))}
          </View>
        )}
        {list.hasNextPage && (
          <Button
            kind="secondary"
            label={t('exercises.more')}
            busy={list.isFetchingNextPage}
            onPress={() => void list.fetchNextPage()}
          />
        )}
        <InfoNote>{t('exercises.note')}</InfoNote>
        <RepdbCredit />
      </Screen>
      <FilterSheet
        visible={isFiltering}
        facets={facets.data}
        filters={filters}
        total={total}
        onChange={setFilters}
        onClose={() => setFiltering(false)}
      />
    </>
  );
};

const useExerciseList = (query: string, { equipment, muscle }: Filters) => {
  const { exerciseApi } = useServices();
  const { language } = useWorkoutTexts();
  return useInfiniteQuery({
    queryKey: ['exercises', 'list', language, query, equipment, muscle],
    queryFn: ({ pageParam: offset }) =>
      exerciseApi.list(language, { query, equipment, muscle, offset }),
    initialPageParam: 0,
    getNextPageParam: ({ total }, pages) => {
      const offset = pages.length * EXERCISE_PAGE;
      return offset < total ? offset : undefined;
    },
    placeholderData: keepPreviousData,
    ...KEPT_AN_HOUR,
  });
};

/** The text once it has stood still for a moment. */
const useSettled = (text: string): string => {
  const [settled, setSettled] = useState(text);
  useEffect(() => {
    const timer = realTimers.set(() => setSettled(text), EXERCISE_SEARCH_DEBOUNCE_MS);
    return () => realTimers.clear(timer);
  }, [text]);
  return settled;
};
