import { translation } from '../translation';

export const zizuTab = translation('zizuTab', {
  title: 'Ne kaydedelim?',
  subtitle: 'Her şey elinin altında, günün özeti de burada.',
  sleep: {
    title: 'Uyku kaydet',
    subtitle: 'Ne zaman uyuduğun ve nasıl geçtiği',
  },
  room: {
    title: 'Zizu’nun bahçesi',
    subtitle: 'Zizu, bitkiler ve topladığın yapraklar',
  },
  waterOf: '{glasses} / {goal} bardak',
  addGlass: 'Bir bardak su içtim',
  glass: 'Bir bardak',
  notYet: 'Bugün kayıt yok',
  feeling: 'Nasıl hissediyorum',
  weightHint: 'Ne zaman istersen',
  workout: 'Antrenman',
  workoutHint: 'Spor ve programlar',
  tools: 'Araçlar',
  breatheHint: 'Zizu ile kısa bir nefes egzersizi',
  night: {
    title: 'Uyku ve gece sesleri',
    subtitle: 'Haftalık uykun ve horlama dinleme',
  },
  feelingHistory: {
    title: 'Nasıl hissettim',
    subtitle: 'Takvim, zaman çizelgesi ve belirtiler',
  },
});
