/*
 * Lays out items in lines of equally wide places and gives tiles their common look, on or off,
 * with a check badge to go with it. `TileGrid` cuts the items into lines, lets the caller draw
 * each tile, and can ask for more content under a line. It keeps no state of its own.
 */
import { Fragment, type ReactNode } from 'react';
import { View, type ViewStyle } from 'react-native';
import { Icon, type Palette, radii, thickBorder, usePalette } from '@/ui';

type TileGridProps<Item> = {
  items: readonly Item[];
  /**
   * Has to be above 0, since the number of items is divided by it.
   */
  columns: number;
  renderTile: (item: Item) => ReactNode;
  /** What stands under a line of tiles. */
  renderBelow?: (line: readonly Item[]) => ReactNode;
};

/** Tiles of one width, also in a last line that is not full. */
export const TileGrid = <Item extends { id: string }>({
  items,
  columns,
  renderTile,
  renderBelow,
}: TileGridProps<Item>) =>
  Array.from({ length: Math.ceil(items.length / columns) }, (_, row) => row).map((row) => {
    const line = items.slice(row * columns, (row + 1) * columns);
    // An empty place keeps its width and takes its index as key. With 7 items in 3 columns there
    // are 3 lines, and the last holds one tile and two empty places with the keys 1 and 2.
    const places = Array.from({ length: columns }, (_, place) => line[place]?.id ?? place);
    return (
      <Fragment key={row}>
        <View style={LINE}>
          {places.map((key, place) => (
            <View key={key} style={PLACE}>
              {line[place] && renderTile(line[place])}
            </View>
          ))}
        </View>
        {renderBelow?.(line)}
      </Fragment>
    );
  });

export const TILE_GAP = 8;

export const tileLook = (isOn: boolean, palette: Palette): ViewStyle[] => [
  TILE,
  isOn
    ? { ...thickBorder(palette.primary, 1.5), backgroundColor: palette.primarySoft }
    : { borderColor: palette.line, backgroundColor: palette.surface },
];

/** In the top corner of a tile. */
export const CheckBadge = () => {
  const { inkInverse, primary } = usePalette();
  return (
    <View style={[BADGE, { backgroundColor: primary }]}>
      <Icon name="check" size={13} strokeWidth={3} color={inkInverse} />
    </View>
  );
};

const LINE: ViewStyle = { flexDirection: 'row', gap: TILE_GAP };

const PLACE: ViewStyle = { flex: 1, minWidth: 0 };

const TILE: ViewStyle = {
  flexGrow: 1,
  alignItems: 'center',
  gap: 6,
  paddingHorizontal: 6,
  paddingVertical: 12,
  borderWidth: 1,
  borderRadius: radii.md,
};

/**
 * Set by `end` and not by `right`, so it changes corners in a right-to-left layout.
 */
const BADGE: ViewStyle = {
  position: 'absolute',
  top: 6,
  end: 6,
  alignItems: 'center',
  justifyContent: 'center',
  width: 20,
  height: 20,
  borderRadius: radii.pill,
};
