import { translation } from '../translation';

export const journey = translation('journey', {
  title: 'راهت با زیزو',
  intro:
    'هر چیزی که ثبت کنی، از آب تا خواب، روزی یه قدم توی این راهه. زیزو پابه‌پای تو میاد، با سرعت خودت.',
  open: {
    title: 'راهت با زیزو',
    subtitle: 'ببین قدم‌هات تو رو تا کجا رسونده',
  },
  goal: {
    label: 'مقصدت کجاست؟',
    note: 'چیزی رو انتخاب کن که برات مهمه و هر وقت خواستی عوضش کن. قدم‌ها همون می‌مونن.',
    sign: 'هدف من',
    none: 'هنوز انتخاب نشده',
    options: {
      feel_good: 'حس خوب توی بدنم',
      weight: 'هدف وزنم',
      steady: 'منظم موندن توی درمانم',
      habits: 'عادت‌های کوچیک سالم',
    },
  },
  steps: '{count, plural, =0 {هنوز قدمی نیست} other {# قدم تا اینجا}}',
  left: '{count, plural, other {# قدم تا آخر راه، از {total} قدم}}',
  arrived: 'زیزو همهٔ راه رو همراه تو اومد. 🌱',
  sceneTitle: 'قدم به قدم',
  start: 'شروع',
  zizuHere: 'زیزو اینجاست، تا جایی که قدم‌هات رسیده.',
  station: '{kind}: {count, plural, =0 {هنوز روزی ثبت نشده} other {# روز ثبت‌شده}}',
  daysLogged: '{count, plural, =0 {هنوز روزی نیست} other {روز ثبت‌شده}}',
  kinds: {
    water: 'آب',
    food: 'غذا',
    dose: 'دوز',
    checkin: 'حال',
    sleep: 'خواب',
    workout: 'تمرین',
    weight: 'وزن',
  },
  note: 'قدم‌ها ثبت‌هات رو می‌شمرن، نه عدد وزنت رو. وقفه هم چیزی ازشون کم نمی‌کنه.',
});
