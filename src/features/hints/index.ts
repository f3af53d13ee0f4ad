/** What Zizu's hints and those who gather their facts agree on. */
export { NOT_SYMPTOMS, refreshKeyOf } from './keys';
