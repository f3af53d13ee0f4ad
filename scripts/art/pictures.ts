/** Every picture of the application, with the module that describes it. */
import * as care from '../../design/brand/icons/care';
import * as signs from '../../design/brand/icons/signs';
import * as marks from '../../design/brand/marks';
import * as body from '../../design/zizu/pictures/body';
import * as choose from '../../design/zizu/pictures/choose';
import * as diary from '../../design/zizu/pictures/diary';
import * as home from '../../design/zizu/pictures/home';
import * as night from '../../design/zizu/pictures/night';
import * as portraits from '../../design/zizu/pictures/portraits';
import * as poses from '../../design/zizu/pictures/poses';
import type { Picture } from '../../design/zizu/studio/picture';
import type { Source } from './inputs';

const rooms = {
  'design/brand/icons/care': care,
  'design/brand/icons/signs': signs,
  'design/brand/marks': marks,
  'design/zizu/pictures/body': body,
  'design/zizu/pictures/choose': choose,
  'design/zizu/pictures/diary': diary,
  'design/zizu/pictures/home': home,
  'design/zizu/pictures/night': night,
  'design/zizu/pictures/portraits': portraits,
  'design/zizu/pictures/poses': poses,
};

export interface Entry extends Picture {
  /** where the picture is described: module and name */
  source: Source;
}

export const pictures: Entry[] = Object.entries(rooms).flatMap(([room, entries]) =>
  Object.entries(entries).map(([name, picture]) => ({
    ...(picture as Picture),
    source: [room, name] as Source,
  })),
);
