/*
 * Lets a person search for foods by typing or voice, collect them in the shared draft and save or
 * delete the meal. The foods live in the service's draft store, which other screens change too,
 * while this screen keeps the search, the refusals and the dialog. Saving and deleting both go
 * through `saveOnce` and end in `leave`, which holds on to the last draft so that the screen does
 * not empty while it closes.
 */
import { useCallback, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { type ScrollView, View } from 'react-native';
import { useSaving } from '@/app/services';
import { GoneError } from '@/data/refusals';
import type { TextKey } from '@/i18n';
import { useCamera } from '@/platform/camera';
import {
  AppText,
  Button,
  ConfirmDialog,
  Errors,
  elementOf,
  MIN_TOUCH,
  radii,
  Screen,
  spacing,
  Touchable,
  useMoveFocus,
  usePalette,
  useReducedMotion,
} from '@/ui';
import { goBackOrHome, type RouteProps } from '@/ui/navigation';
import { Cart } from '../add/Cart';
import { MealHead } from '../add/MealHead';
import { Results } from '../add/Results';
import { focusField, SearchBlock } from '../add/SearchBlock';
import { useVoiceSearch } from '../add/useVoiceSearch';
import { layout } from '../components/layout';
import { useFoodText } from '../components/useFoodText';
import type { MealDraft } from '../diary/draft';
import type { FoodCategory } from '../foods/detail';
import { type Food, foodToJson } from '../foods/food';
import { useDraft, useNutritionService } from '../hooks';
import type { FoodLogItem } from '../records';

/** Puts one meal together and saves it. Whoever opens this has started or loaded the draft. */
export const AddFoodScreen = ({ navigation }: RouteProps<'FoodAdd'>) => {
  const { t } = useFoodText();
  const service = useNutritionService();
  // The draft is empty once it is saved, while this screen is still sliding out.
  const [saved, setSaved] = useState<MealDraft | null>(null);
  const current = useDraft();
  const { meal, entries, notes, editingLogId, localDate } = saved ?? current;
  // Text and method change together, so a food added from a spoken search is logged as `voice`,
  // and typing turns the method back to `search`.
  const [{ text, method }, setSearch] = useState<Search>({ text: '', method: 'search' });
  const [category, setCategory] = useState<FoodCategory | null>(null);
  // Set when the draft refuses a food. A later add that succeeds, opening or removing a food, or a
  // final voice result clears it.
  const [isFull, setFull] = useState(false);
  const { errors, setErrors, saveOnce } = useSaving();
  const [asksToDelete, setAsksToDelete] = useState(false);
  const hasCamera = useCamera(service.device.camera).isPresent;
  const scroll = useRef<ScrollView>(null);
  const search = useRef<View>(null);
  const [counter, moveToCounter] = useMoveFocus('control');
  const [cart, moveToCart] = useMoveFocus('title');
  const isStill = useReducedMotion();
  const query = text.trim();

  // A state without a setter freezes the answer of the first render: a new meal that already held
  // foods. Foods added later do not make the screen jump.
  const [isReopened] = useState(editingLogId === null && entries.length > 0);
  // A layout effect moves the list before the first paint, so the top of the screen does not flash
  // by. `place` is false or null, and nothing scrolls, unless the meal was reopened and its cart
  // is drawn.
  useLayoutEffect(() => {
    const place = isReopened && elementOf(cart);
    // Foods that were left unsaved are in no diary: whoever does not see them here adds them again.
    if (place) scroll.current?.scrollTo({ y: place.offsetTop - spacing.md, animated: false });
  }, [isReopened, cart]);

  // Foods also come from the screens above this one.
  // biome-ignore lint/correctness/useExhaustiveDependencies: after each change of the meal
  useEffect(() => setErrors(NO_ERRORS), [entries, setErrors]);

  // The callback has no dependencies, so the voice hook gets the same function at each render.
  // Partial results already replace the search text; only the final one clears the notice of a
  // full meal.
  const voice = useVoiceSearch(
    useCallback((heard: string, isFinal: boolean) => {
      setSearch({ text: heard, method: 'voice' });
      if (isFinal) setFull(false);
    }, []),
  );
  const type = (typed: string) => setSearch({ text: typed, method: 'search' });
  // A false from `addToDraft` is taken as a full meal and shows the notice; a true one removes it.
  const add = useCallback(
    (item: FoodLogItem, food: Food | null) => setFull(!service.addToDraft([item], method, food)),
    [service, method],
  );
  const open = useCallback(
    (food: Food | null, entryKey?: string) => {
      setFull(false);
      // Read from the store at the press, so `open` does not depend on the entries and keeps its
      // identity while the meal changes. Without an entry the optional chain gives undefined,
      // which is not null, so a new food opens its detail page. An entry with null grams, or no
      // food at all, goes to the manual form.
      const entry = service.draftStore.getState().entries.find(({ key }) => key === entryKey);
      // The page of a food counts by weight.
      if (food && entry?.item.grams !== null)
        navigation.navigate('FoodDetail', { food: foodToJson(food), method, entryKey });
      else navigation.navigate('FoodManual', { entryKey });
    },
    [navigation, service, method],
  );
  const remove = useCallback(
    (key: string) => {
      service.removeFromDraft(key);
      setFull(false);
      // The button that was pressed disappears with its row, so the focus needs a place that
      // remains.
      moveToCounter();
    },
    [service, moveToCounter],
  );

  const saveMeal = () => {
    try {
      return service.saveDraft();
    } catch (error) {
      // Deleted on another device meanwhile: the next press saves what is here as a new meal.
      if (error instanceof GoneError) service.setDraft({ editingLogId: null });
      // Thrown on so that `saveOnce` still sees a failure and does not leave the screen with an
      // unsaved meal.
      throw error;
    }
  };
  // Scrolls to the end, where the cart stands, and then moves the focus to it. The scroll is not
  // animated for those who asked for less motion.
  const showCart = () => {
    scroll.current?.scrollToEnd({ animated: !isStill });
    moveToCart();
  };
  const leave = () => {
    // `current` is the draft as it was drawn when the button was pressed, so it still holds the
    // foods after the store has been emptied. It is kept before the navigation starts, since the
    // screen goes on drawing during the transition.
    setSaved(current);
    goBackOrHome(navigation);
  };
  // The draft is started anew for the same meal and day, since it would otherwise still point to
  // the deleted log.
  const deleteMeal = () => {
    if (editingLogId !== null) service.deleteLog(editingLogId);
    service.startDraft(meal, localDate);
  };

  return (
    <Screen
      testID="add-food-screen"
      scrollRef={scroll}
      footer={
        <>
          <View ref={counter}>
            <Counter count={entries.length} onPress={showCart} />
          </View>
          <View style={layout.grow}>
            <Button
              icon="check"
              label={t(editingLogId ? 'nutrition.add.saveChanges' : 'nutrition.add.done')}
              onPress={() => saveOnce(saveMeal, leave)}
              testID="meal-save"
            />
          </View>
        </>
      }
    >
      {query === '' && (
        <MealHead
          meal={meal}
          isEditing={editingLogId !== null}
          hasCamera={hasCamera}
          voice={voice}
          onSearch={() => {
            // The text is blank here, as this head shows only without a query. Passing it through
            // `type` sets the method back to `search` after a voice search.
            type(text);
            focusField(search);
          }}
        />
      )}
      <SearchBlock
        place={search}
        meal={meal}
        text={text}
        onType={type}
        voice={voice.state}
        category={category}
        onCategory={setCategory}
      />
      <Results
        query={query}
        category={category}
        entries={entries}
        ways={(['barcode', 'voice'] as const).filter((way) =>
          way === 'barcode' ? hasCamera : 'locale' in voice.state,
        )}
        onAdd={add}
        onOpen={open}
      />
      {(isFull || errors.length > 0) && <Refusals isFull={isFull} errors={errors} />}
      {entries.length > 0 && (
        <View ref={cart}>
          <Cart entries={entries} notes={notes} onRemove={remove} />
        </View>
      )}
      {editingLogId !== null && (
        <Button
          kind="destructive"
          icon="trash"
          label={t('nutrition.add.delete')}
          onPress={() => setAsksToDelete(true)}
          testID="meal-delete"
        />
      )}
      {asksToDelete && (
        <ConfirmDialog
          title={t('nutrition.add.deleteTitle')}
          message={t('nutrition.add.deleteBody')}
          cancelLabel={t('nutrition.add.cancel')}
          confirmLabel={t('nutrition.add.deleteConfirm')}
          onCancel={() => setAsksToDelete(false)}
          onConfirm={() => {
            // Closed before the deletion runs, so that a refusal is not hidden behind the dialog.
            setAsksToDelete(false);
            saveOnce(deleteMeal, leave);
          }}
        />
      )}
    </Screen>
  );
};

type Search = { text: string; method: 'search' | 'voice' };

/**
 * One shared array, so clearing the errors hands over the same reference each time and not a new
 * empty list.
 */
const NO_ERRORS: readonly TextKey[] = [];

/** They stand below a list that may be screens long, so they bring themselves into sight. */
const Refusals = ({ isFull, errors }: { isFull: boolean; errors: readonly TextKey[] }) => {
  const { t } = useFoodText();
  const place = useRef<View>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each refusal
  useEffect(() => {
    // `nearest` scrolls only as far as needed and leaves the list alone when the message is
    // already in sight.
    elementOf(place)?.scrollIntoView({ block: 'nearest' });
  }, [isFull, errors]);
  // `errors.gone` brings a second message with it, because `saveMeal` has by then cut the draft's
  // tie to the deleted meal and the next press saves a new one.
  return (
    <View ref={place} style={{ gap: 6, paddingBottom: 8 }}>
      {isFull && (
        <AppText tone="muted" role="alert">
          {t('nutrition.add.tooMany')}
        </AppText>
      )}
      <Errors
        keys={errors.includes('errors.gone') ? [...errors, 'nutrition.errors.saveAnew'] : errors}
      />
    </View>
  );
};

/**
 * Shows the number of foods and leads to the cart. The live region around the button announces a
 * new count without moving the focus, and `aria-atomic` has it read as a whole. It is drawn at 0
 * too, so the region already exists when the first food arrives.
 */
const Counter = ({ count, onPress }: { count: number; onPress: () => void }) => {
  const { t, shape } = useFoodText();
  const { bg, primary, primarySoft } = usePalette();
  // Used for both width and height, which with the pill radius makes a circle a little larger than
  // the smallest touch target.
  const side = MIN_TOUCH + 8;
  return (
    <View aria-live="polite" {...{ 'aria-atomic': true }}>
      <Touchable
        label={t('nutrition.add.countLabel', { count })}
        onPress={onPress}
        testID="meal-count"
        style={[
          layout.centre,
          {
            width: side,
            height: side,
            borderRadius: radii.pill,
            borderWidth: 2,
            borderColor: primary,
            backgroundColor: count > 0 ? primarySoft : bg,
          },
        ]}
      >
        <AppText bold tone="accent">
          {shape(count)}
        </AppText>
      </Touchable>
    </View>
  );
};
