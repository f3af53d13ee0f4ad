import { translation } from '../translation';

export const zizuTab = translation('zizuTab', {
  title: 'ماذا نسجّل؟',
  subtitle: 'كل شيء على بعد ضغطة واحدة؛ ويومك هنا أيضًا.',
  sleep: {
    title: 'سجّل النوم',
    subtitle: 'متى نمت وكيف كان نومك',
  },
  room: {
    title: 'حديقة زيزو',
    subtitle: 'زيزو والنباتات والأوراق التي جمعتها',
  },
  waterOf: 'الأكواب: {glasses} من {goal}',
  addGlass: 'شربت كوب ماء',
  glass: 'كوب',
  notYet: 'لم يُسجّل اليوم',
  feeling: 'كيف أشعر',
  weightHint: 'متى شئت',
  workout: 'التدريب',
  workoutHint: 'الجلسات والبرامج',
  tools: 'الأدوات',
  breatheHint: 'تمرين تنفّس قصير مع زيزو',
  night: {
    title: 'النوم وأصوات الليل',
    subtitle: 'نومك هذا الأسبوع، والاستماع إلى الشخير',
  },
  feelingHistory: {
    title: 'كيف كنت أشعر',
    subtitle: 'التقويم والخط الزمني والأعراض',
  },
});
