import { translation } from '../translation';

export const journey = translation('journey', {
  title: 'طريقك مع زيزو',
  intro: 'كل يوم تسجّل فيه شيئًا خطوة على الطريق. ويمشيها زيزو معك بوتيرتك.',
  open: {
    title: 'طريقك مع زيزو',
    subtitle: 'شاهد إلى أين أوصلتك خطواتك',
  },
  goal: {
    label: 'إلى أين تتجه؟',
    note: 'اختر ما يهمّك، وغيّره متى شئت. تبقى الخطوات كما هي.',
    sign: 'هدفي',
    none: 'لم يُختر بعد',
    options: {
      feel_good: 'أن أرتاح في جسمي',
      weight: 'وزني المستهدف',
      steady: 'أن أنتظم في علاجي',
      habits: 'عادات صحية صغيرة',
    },
  },
  steps:
    '{count, plural, =0 {لا خطوات بعد} one {خطوة واحدة حتى الآن} two {خطوتان حتى الآن} few {# خطوات حتى الآن} many {# خطوة حتى الآن} other {# خطوة حتى الآن}}',
  left: '{count, plural, one {بقيت خطوة واحدة إلى الهدف، من {total}} two {بقيت خطوتان إلى الهدف، من {total}} few {بقيت # خطوات إلى الهدف، من {total}} many {بقيت # خطوة إلى الهدف، من {total}} other {بقيت # خطوة إلى الهدف، من {total}}}',
  arrived: 'وصل زيزو معك إلى الهدف. 🌱',
  sceneTitle: 'خطوة بعد خطوة',
  start: 'البداية',
  zizuHere: 'زيزو هنا، حيث وصلت خطواتك.',
  station:
    '{kind}: {count, plural, =0 {لا أيام مسجّلة بعد} one {يوم واحد مسجّل} two {يومان مسجّلان} few {# أيام مسجّلة} many {# يومًا مسجّلًا} other {# يوم مسجّل}}',
  daysLogged:
    '{count, plural, =0 {لا أيام بعد} one {يوم مسجّل} two {يومان مسجّلان} few {أيام مسجّلة} many {يومًا مسجّلًا} other {يوم مسجّل}}',
  kinds: {
    water: 'الماء',
    food: 'الطعام',
    dose: 'الجرعة',
    checkin: 'الحالة',
    sleep: 'النوم',
    workout: 'التدريب',
    weight: 'الوزن',
  },
  note: 'تُحسب الخطوات مما سجّلته، لا من وزنك أبدًا. ولا يُنقِص الانقطاع منها شيئًا.',
});
