import { translation } from '../translation';

export const common = translation('common', {
  continue: 'Devam et',
  loading: 'Yükleniyor…',
  picker: {
    decrease: '{label}: azalt',
    increase: '{label}: artır',
    hours: '{label}: saat',
    minutes: '{label}: dakika',
    earlier: 'Önceki gün: {label}',
    later: 'Sonraki gün: {label}',
    today: 'Bugün',
    yesterday: 'Dün',
    stillToCome: 'Bu saat henüz gelmedi. Dün müydü?',
  },
  back: 'Geri',
  stepOf: '{step} / {total}',
  listSeparator: ', ',
});
