import { translation } from '../translation';

export const companionRoom = translation('companionRoom', { title: 'Yol arkadaşım' });
