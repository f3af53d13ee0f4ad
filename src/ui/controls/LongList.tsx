import {
  Fragment,
  memo,
  type ReactNode,
  startTransition,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { View } from 'react-native';
import { watchNearness } from '@/platform/nearness';
import { elementOf, webStyle } from '../web';

/** Rows that appear together: few enough to be drawn within a frame on a slow phone. */
const BATCH = 4;
/** How many parts each part of the list is divided into, down to batches. */
const PARTS = 16;
/** Shown from the first frame on, before anything has been measured. */
const FIRST_ROWS = 16;

export type LongListProps<Item> = {
  items: readonly Item[];
  keyOf: (item: Item) => string;
  /** Keep it the same function from draw to draw, or every row is drawn again with the list. */
  renderItem: (item: Item) => ReactNode;
  /** What an ordinary row takes up, until the real rows have been seen. */
  rowHeight: number;
  gap?: number;
};

/**
 * Rows of which only those near the shown part exist, for lists that grow with the years. It stands
 * in any scrolling screen, among other content.
 */
export const LongList = <Item,>({ gap = 0, ...list }: LongListProps<Item>) => {
  let size = BATCH;
  while (size * PARTS < list.items.length) size *= PARTS;
  return (
    <View style={{ gap }}>
      <Parts {...list} gap={gap} size={size} start={0} />
    </View>
  );
};

type PartProps<Item> = Required<LongListProps<Item>> & {
  /** How many rows a part holds at most. */
  size: number;
  /** The place of its first row in the whole list. */
  start: number;
};

const Parts = <Item,>({ items, size, start, ...list }: PartProps<Item>) => {
  const starts = Array.from({ length: Math.ceil(items.length / size) }, (_, part) => part * size);
  return starts.map((from) => (
    <Part
      key={from}
      {...list}
      items={items.slice(from, from + size)}
      size={size}
      start={start + from}
    />
  ));
};

const PartOf = <Item,>(part: PartProps<Item>) => {
  const { items, keyOf, renderItem, rowHeight, gap, size, start } = part;
  const view = useRef<View>(null);
  const [isNear, setNear] = useState(start < FIRST_ROWS);
  const [height, setHeight] = useState<number>();
  useLayoutEffect(() => {
    const element = elementOf(view);
    if (!element) return;
    // Rows are drawn between frames, as there is time: scrolling itself comes first.
    return watchNearness(element, (near) =>
      startTransition(() => {
        if (!near && element.childElementCount > 0) setHeight(element.offsetHeight);
        setNear(near);
      }),
    );
  }, []);
  const content = () =>
    size > BATCH ? (
      <Parts {...part} size={size / PARTS} />
    ) : (
      items.map((item) => <Fragment key={keyOf(item)}>{renderItem(item)}</Fragment>)
    );
  const expected = items.length * (rowHeight + gap) - gap;
  return (
    <View ref={view} style={[CONTAINED, isNear ? { gap } : { height: height ?? expected }]}>
      {isNear && content()}
    </View>
  );
};

// The rest of the list is neither laid out nor painted again when a part of it changes.
const CONTAINED = webStyle({ contain: 'layout style' });

const sameItems = (one: readonly unknown[], other: readonly unknown[]) =>
  one.length === other.length && one.every((item, position) => item === other[position]);

const Part = memo(PartOf, (before, now) =>
  (Object.keys(now) as (keyof typeof now)[]).every((name) =>
    name === 'items' ? sameItems(before.items, now.items) : before[name] === now[name],
  ),
) as typeof PartOf;
