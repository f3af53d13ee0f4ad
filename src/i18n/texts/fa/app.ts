import { translation } from '../translation';

export const app = translation('app', { title: 'زلمو' });
