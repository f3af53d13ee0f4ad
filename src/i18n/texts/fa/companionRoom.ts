import { translation } from '../translation';

export const companionRoom = translation('companionRoom', {
  title: 'همراه من',
});
