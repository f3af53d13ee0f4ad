import { translation } from '../translation';

export const trajectory = translation('trajectory', {
  title: 'Gidişat ve eğilimler',
  open: {
    title: 'Gidişat ve eğilimler',
    subtitle: 'Hedefine giden yol, kas ve yağ, dozlar ve protein',
  },
  dayMonth: '{day} {month}',
  fluctuate: 'Eğilimler günden güne doğal olarak dalgalanır.',
  path: {
    title: 'Hedefine giden yol',
    titleNoGoal: 'Kilo eğilimin',
    range: 'Son 30 gün',
    rangeAhead: 'Son 30 gün ve çizginin devamı',
    legend: {
      weighIns: 'Tartımların',
      trend: 'Eğilim',
      goal: 'Seçtiğin hedef',
      ahead: 'Eğilimin devamı',
      band: 'Günlük inip çıkmalarından hesaplanan aralık',
    },
    goal: 'Seçtiğin hedef: {goal}.',
    estimate: 'Son eğiliminin basit bir devamıdır, öngörü değildir.',
    ahead:
      '{days, plural, one {Noktalı çizgi # gün ileriye uzanır} other {Noktalı çizgi # gün ileriye uzanır}}. Bittiği yerde bant {low} – {high} arasını kapsar.',
    none: 'İlerisini çizmeye yetecek bir eğilim henüz yok.',
    tooLittle:
      'İlerisini çizmeye yetecek bir eğilim henüz yok. Çizginin devamı için 14 güne yayılan en az 4 tartım gerekir.',
    atGoal: 'Eğilimin seçtiğin hedefte, bu yüzden ileriye çizilecek çizgi yok.',
    pastGoal: 'Eğilimin seçtiğin hedefi geçti, bu yüzden ileriye çizilecek çizgi yok.',
    away: 'Eğilimin şu anda seçtiğin hedefe doğru gitmiyor, bu yüzden ileriye çizgi çizilmez.',
    noGoal: 'Hedef kilo olmadan çizginin devamı çizilmez.',
    road: 'Zizu’nun yolunu gör',
  },
  composition: {
    titleMuscle: 'Kas ve vücut yağı',
    titleLean: 'Yağsız kütle ve vücut yağı',
    range: 'Son 30 gün',
    change: '{name}: son 30 günde {from} → {to} ({count, plural, one {# ölçüm} other {# ölçüm}}).',
    single: '{name}: {value} (son 30 günde bir ölçüm).',
    none: '{name}: son 30 günde ölçüm yok.',
    empty:
      'Son 30 günde kas, yağsız kütle veya vücut yağı değeri yok. Akıllı tartı bunları her tartımda ekler; istersen kendin de girebilirsin.',
  },
  overlay: {
    title: 'Dozlar, protein ve nasıl hissettiğin',
    range: 'Son 14 gün',
    top: 'En uzun sütun: {grams} g',
    legend: {
      dose: 'Alınan doz',
      protein: 'Protein (g)',
      water: 'Kaydedilen su',
      symptom: 'Not edilen belirti',
    },
    rows: {
      dose: 'Dozlar',
      protein: 'Protein',
      water: 'Su',
      symptom: 'Belirtiler',
    },
    summary: {
      dose: '{count, plural, =0 {Alındı olarak kaydedilen doz yok} one {# gün alındı} other {# gün alındı}}',
      protein:
        '{days, plural, =0 {Yemek kaydı yok} one {# gün kaydedildi: o gün {grams} g} other {# gün kaydedildi: günde yaklaşık {grams} g}}',
      water:
        '{days, plural, =0 {Su kaydı yok} one {# gün kaydedildi: o gün {count, plural, other {{glasses} bardak}}} other {# gün kaydedildi: günde yaklaşık {count, plural, other {{glasses} bardak}}}}',
      symptom:
        '{count, plural, =0 {Belirti kaydı yok} one {# gün not edildi} other {# gün not edildi}}',
    },
    note: 'Bu grafik kayıtlarını yalnızca yan yana koyar. Birinin diğerine neden olduğu anlamına gelmez.',
    empty: 'Son 14 günde henüz kayıt yok.',
  },
  insight: {
    title: 'Zizu’nun grafik yorumu',
    lead: 'Zizu eğilimin hakkında iki cümle yazabilir.',
    personalLead: 'Yapay zekâ ipuçları açıkken Zizu eğilimin hakkında iki cümle yazabilir.',
    sent: 'Yalnızca birkaç ortalama gönderilir: kilo, kas ve vücut yağındaki 14 günlük değişimin, ortalama proteinin ve suyun, son dozundan bu yana geçen günler.',
    ask: 'Zizu’ya eğilimimi sor',
    asking: 'Zizu bakıyor…',
    note: 'Yalnızca genel bir gözlemdir; doktor önerisi veya tıbbi tavsiye değildir.',
    none: 'Zizu’nun şu anda ekleyeceği bir şey yok.',
  },
});
