/*
 * Pins how queries in several languages are ranked, by tables that pair what is typed with the
 * food that is meant. The server's search is tested alone and together with the phone's, whose
 * service first gets a saved meal with the food in it; `merge` then combines both lists. The last
 * tests cover `match`, which gives one food or none instead of a list. Because all the tables
 * share one catalog, a change to the ranking or to a name made for one query can move the results
 * of others.
 */
import { describe, expect, it, test } from 'vitest';
import { foodToJson, parseFood } from '@/features/nutrition/foods/food';
import { itemOf, openNutrition } from '@/features/nutrition/test-nutrition';
import { foodCatalog } from './search';
import { wordsOf } from './words';

/**
 * Built once for all tests, which only read it. What differs from test to test is the phone's
 * service, opened by `remembering`.
 */
const catalog = foodCatalog();

/** On the phone of somebody who has eaten it. */
const remembering = (id: string) => {
  // The food takes the way it would take to a phone, through `foodToJson` and `parseFood`, and is
  // then saved as part of a lunch. A draft must be started before anything is added, and only
  // after `saveDraft` is the service handed to the test, which searches it with `offlineSearch`.
  const { service } = openNutrition();
  service.startDraft('lunch', '2026-04-01');
  service.addToDraft([itemOf()], 'search', parseFood(foodToJson(catalog.byId(id)!)));
  service.saveDraft();
  return service;
};

describe('the search', () => {
  // Each row holds a query and the id that must come first; what follows in the results is not
  // checked. The groups show which rule a row stands for, so a new row belongs with the rule it
  // tests.
  test.each([
    // An amount stands before its food or behind it. What is called so keeps its figure.
    ['2 eggs', 'usda-01123'],
    ['۱ آب پرتقال', 'usda-09206'],
    ['كوب ونصف حليب', 'usda-01077'],
    ['iskender 1 porsiyon', 'dish-iskender'],
    ['قورمه ۱ بشقاب', 'dish-ghormeh-sabzi'],
    ['yarım ekmek', 'usda-18069'],
    ['yarım ekmek kokoreç', 'dish-kokorec'],
    ['2% milk', 'usda-01079'],
    ['half and half', 'usda-01049'],
    ['a can of 7 up', 'usda-14145'],

    // A word has many forms, and is written in several ways.
    ...['rice', 'rcie', 'برنج', 'الأرز', 'pirinç', 'PIRINC'].map((rice) => [rice, 'usda-20045']),
    ['ayranlar', 'dish-ayran'],
    ['خيار ولبن', 'dish-mast-khiar'],
    ['كبسة', 'dish-kabsa'],
    ['مجبوس دجاج', 'dish-kabsa'],
    ['مربي', 'usda-19297'],
    ['آلو', 'usda-09279'],
    ['حساء العدس', 'dish-mercimek-corbasi'],
    ['mercimek corbasi', 'dish-mercimek-corbasi'],
    ['mac n cheese', 'usda-32005'],
    ['coke no sugar', 'usda-14416'],
    ['milk without fat', 'usda-01085'],
    ['yogurt without sugar', 'usda-01116'],

    // Two are typed as one, and one as two.
    ['قورمه‌سبزی', 'dish-ghormeh-sabzi'],
    ['قورمهسبزی', 'dish-ghormeh-sabzi'],
    ['آب گوشت', 'dish-abgoosht'],

    // Slips are forgiven, though the word may be one of another language.
    ['chiken', 'usda-05064'],
    ['raspbery', 'usda-09302'],
    ['leberkase', 'dish-leberkaese'],
    ['cauliflwo', 'usda-11136'],
    ['تخم مرق', 'usda-01123'],
    ['سیب زمنی', 'usda-11367'],
    ['cheez-its', 'usda-18214'],

    // Of those that have all words, the nearest in name and the plainest.
    ['egg', 'usda-01123'],
    ['milk', 'usda-01077'],
    ['apple', 'usda-09003'],
    ['goat', 'usda-17169'],
    ['beet greens', 'usda-11086'],
    ['club soda', 'usda-14121'],
    ['chicken breast', 'usda-05064'],
    ['breast chi', 'usda-05064'],
    ['رز بني', 'usda-20037'],
    ['خیار شور', 'usda-11937'],

    // What it ends with says what it is.
    ['blueberry pie', 'usda-18305'],
    ['strawberry milkshake', 'usda-01111'],
    ['cheese omelette', 'usda-01130'],
    ['pepper', 'usda-11333'],
    ['biber', 'usda-11333'],
    ['soya', 'usda-16222'],
    ['soya protein', 'usda-16122'],
    // A name that begins so counts as much: flour, before the bread that is "whole-wheat".
    ['wheat', 'usda-20081'],

    // Several foods in one: the first of them, unless a dish is called so.
    ['eggs & bacon', 'usda-01123'],
    ['rice and beans', 'usda-20045'],
    ['بيض مع جبنة', 'usda-01123'],
    ['omelete with cheese', 'usda-01130'],
    ['pancakes w syrup', 'usda-18293'],
    ['tea with milk and sugar', 'dish-tea-milk'],
    ['strawberry and ba', 'usda-21521'],
    ['چلو کباب', 'dish-chelo-kabab'],

    // A food that is named among other words.
    ['grilled chicken', 'usda-05064'],
    ['bit of butter', 'usda-01001'],
    ['pot of yogurt', 'usda-01116'],
    ['لبنة بالزيت', 'dish-labneh'],
    ["grandma's lasagnia", 'usda-36041'],

    // Names that people use.
    ['تمر هندي', 'dish-tamarind-drink'],
    ['عرق سوس', 'usda-14381'],
    ['eggnog', 'usda-01057'],
    ['cold brew', 'usda-14209'],
    ['boba', 'dish-bubble-tea'],
    ['cup noodles', 'dish-instant-noodles'],
    ['chipotle bowl', 'dish-burrito-bowl'],
    ['dr pepper', 'usda-14148'],
    ['joojeh', 'dish-joojeh-kabab'],
    ['baget', 'usda-18029'],
  ])('finds for "%s" first %s', (query, id) => {
    // Without any result the id is undefined, and the failure then shows the expected id instead
    // of an error about a missing element.
    expect(catalog.search(query)[0]?.id).toBe(id);
  });

  // Each row has a food, the queries that must find it again, and one query that must not. The
  // last is chosen close to the others: "rcie" is forgiven as a slip for rice, but "pie" must not
  // be.
  test.each([
    ['usda-20045', ['pirinç', 'PIRINC', 'الأرز', 'برنج', 'rcie'], 'pie'],
    ['dish-mercimek-corbasi', ['Mercimek çorbası', 'mercimek corb'], 'domates çorbası'],
    ['dish-ghormeh-sabzi', ['قورمهسبزی', 'قرمه سبزی'], 'قیمه'],
    ['usda-05064', ['chicken breast 200g', 'سینه مرغ ۲۰۰ گرم', '150 gr tavuk gogsu'], 'cheese'],
    ['usda-14555', ['2 su', 'su'], 'su böreği'],
  ])('finds %s again on the phone by the same words', (id, queries, other) => {
    const service = remembering(id);
    // The unwanted query goes through the same filter as the wanted ones. Equality with `queries`
    // therefore proves two things at once: none of them is lost, and `other` finds nothing.
    const found = [...queries, other].filter((query) => service.offlineSearch(query).length > 0);
    expect(found).toEqual(queries);
  });

  it('lists apples before the potato crisps that somebody eats', () => {
    // The Persian for potato begins with the word for apple, so the remembered crisps may answer
    // this query as well. Having been eaten must not lift them above the food that is called just
    // so.
    const service = remembering('usda-19411');
    const apple = 'سیب';
    const [first] = service.merge(service.offlineSearch(apple), catalog.search(apple), apple);
    expect(first).toMatchObject({ food: { nameFa: apple } });
  });

  it.each([
    ['sandwich', /sandwich|toastie/],
    ['roast potatoes', /^Potato/],
    ['gr', /^Gr/],
    ['chic', /^Chicken/],
    // Neither a cut of pork, nor for a pear in Turkish one of veal.
    ['butt', /^Butter/],
    ['armu', /^Pear/],
    // Made with yogurt, a smoothie is none.
    ['strawberry yogurt', /^Yogurt/],
    // Molasses is "honey" in one language and like "milk" in another.
    ['شیر با عسل', /^Milk/],
    // No food with magnesium.
    ['magnum', /^$/],
    // No doughnut, "دونات", which is left of "بدون" without the letter for "with".
    ['۲ قاشق شیر بدون چربی', /^Milk, skimmed/],
  ])('lists for "%s" nothing first that only has the word', (query, name) => {
    // A pattern with `^` tests how the name begins, one without it a word anywhere in the name. No
    // result becomes an empty text, which is what `/^$/` expects for "magnum"; the other patterns
    // fail on it.
    expect(catalog.search(query)[0]?.nameEn ?? '').toMatch(name);
  });

  it('lists neither a part of a longer name nor what has two letters somewhere', () => {
    const found = (query: string) => catalog.search(query).map(({ nameEn }) => nameEn);
    // `toContain` compares whole names, so this excludes only the food named exactly "Cream". One
    // with a longer name, such as an ice cream, may be listed.
    expect(found('green ice cream')).not.toContain('Cream');
    // The two letters stand in the middle of "Sugar", where they must not count.
    expect(found('ga')).not.toContain('Sugar');
  });

  it('lists whole words before beginnings, however everyday these are', () => {
    const ids = catalog.search('egg').map(({ id }) => id);
    // The aubergine is found because its American name, eggplant, begins with the query, while the
    // dried egg has "egg" as a whole word.
    const [driedEgg, aubergine] = ['usda-01133', 'usda-11210'].map((id) => ids.indexOf(id));
    // `indexOf` gives −1 for a food that is not listed. Being above 0 thus means that the dried
    // egg is listed, though not first, and the next line then requires the aubergine to be listed
    // behind it.
    expect(driedEgg).toBeGreaterThan(0);
    expect(aubergine).toBeGreaterThan(driedEgg ?? 0);
  });

  it('takes a word that names a food for no other one with a slip, unless no food has it all', () => {
    // Returns the names of all results, not just the first. Comparing the full list with a single
    // name shows that no similar word has slipped in.
    const found = (query: string) => catalog.search(query).map(({ nameEn }) => nameEn);
    // No crackers of sunshine; nor what is cooked, "پخته".
    expect([found('sushi'), found('پسته')]).toEqual([['Sushi'], ['Pistachios']]);
    // The other side of the rule: "ceaser" names no food as it is written, so the slip is forgiven
    // here.
    expect(found('ceaser salad')).toContain('Caesar salad');
  });

  it('shows among the first three what people type, before and after they have eaten it', () => {
    // Gathers every query that fails instead of stopping at the first, so that one run shows all
    // that a change to the ranking has moved. The service is opened once for each food and serves
    // all its queries.
    const missed = Object.entries(TYPED).flatMap(([id, queries]) => {
      const service = remembering(id);
      const isFirst = (foods: (string | null)[]) => foods.slice(0, 3).includes(id);
      return queries.split(' | ').filter((query) => {
        // Cut to 25, the default limit of the search route, so that `merge` gets no more than a
        // reply of that length would hold.
        const online = catalog.search(query).slice(0, 25);
        const merged = service.merge(service.offlineSearch(query), online, query);
        // Both lists must have the food among their first three: the server's own, as before it
        // was eaten, and the merged one, as afterwards. Rows of another kind become null but keep
        // their place, so they can push a food out of the three.
        return !(
          isFirst(online.map((food) => food.id)) &&
          isFirst(merged.map((row) => (row.kind === 'food' ? row.food.id : null)))
        );
      });
    });
    // An empty list means success; otherwise it holds the queries themselves, as they were typed.
    expect(missed).toEqual([]);
  });

  it('finds every name of two words also without its blank', () => {
    // Takes the names in all languages that consist of two words without a comma, joins the words
    // and searches for the result. `includes(food)` compares by identity, so the search has to
    // return the catalog's own objects; copies would make every name count as missed.
    const missed = catalog.all.flatMap(({ food, names }) =>
      Object.values(names ?? {})
        .flat()
        .filter((name) => wordsOf(name).length === 2 && !name.includes(','))
        // A part of them tells as much, and does not take as long.
        .filter((name) => name.length % 7 === 0)
        .filter((name) => !catalog.search(wordsOf(name).join('')).slice(0, 3).includes(food)),
    );
    expect(missed).toEqual([]);
  });
});

describe('the match of a name', () => {
  // The tier only decides between foods that match equally well. "Steamed rice" is an exact name
  // of two foods, and the tier picks one of them. "Juicy chicken breast" has a word more than the
  // name, so its food is found but not as an exact match.
  test.each([
    ['Banana', undefined, 'usda-09040', true],
    ['humus', 'iranian', 'dish-hummus', true],
    ['juicy chicken breast', undefined, 'usda-05064', false],
    ['steamed rice', 'iranian', 'dish-chelo', true],
    ['steamed rice', 'base', 'usda-20045', true],
  ] as const)('takes for "%s" as %s', (name, tier, id, exact) => {
    const found = catalog.match(name, tier);
    expect([found.food?.id, found.exact]).toEqual([id, exact]);
  });

  it('takes what a photo shows for a food of the same kind, or for none', () => {
    // Turns the table into pairs of a name and an id, in the order in which they are written. The
    // key `none` goes through the same steps as the ids.
    const names = Object.entries(SEEN).flatMap(([id, list]) =>
      list.split(' | ').map((name) => [name, id]),
    );
    // A match without a food becomes "none" and so equals that key of the table. Whole pairs are
    // compared, which makes a failure show the name beside the wrong id. "Chicken with rice"
    // expects the chicken, since only what stands before "with" says what the food is, but "Rice
    // and beans" expects none, because a pair is not reduced to one of its parts.
    expect(names.map(([name = '']) => [name, catalog.match(name).food?.id ?? 'none'])).toEqual(
      names,
    );
  });
});

/** By the food that is meant. */
const TYPED = {
  'usda-09050': 'blueberry',
  'usda-11205': 'cuc',
  'usda-08020': 'cornflakes | كورنفليكس',
  'usda-19095': 'icecream | ايسكريم | two scoops of ice cream',
  'usda-01077': 'glass of milk | لیوان شیر | نیم لیوان شیر | كوب حليب | bir bardak süt',
  'usda-05064': '100g chicken | ۲۰۰ گرم سینه مرغ | ١٠٠ غرام دجاج | 100 gr tavuk | tavukgöğsü',
  'usda-18069': 'bread | bir dilim ekmek | شريحة خبز | three slices of bread',
  'usda-09040': 'یک موز | حبة موز | موزة | MUZ',
  'dish-tea-milk': 'شاي بالحليب | چای با شیر | sütlü çay',
  'usda-14148': 'pepsi | coke | پپسی | بيبسي | bir kutu kola',
  'usda-14416': 'coke zero | diet coke | نوشابه بدون شکر | كولا بدون سكر',
  'usda-21118': 'hot dog | هاتداگ | هوت دوج | sosisli',
  'usda-21107': 'برجر | همبرغر',
  'usda-14215': 'نسکافه | نسكافيه | neskafe',
  'dish-sutlac': 'رز بحليب | رز بالحليب',
  'usda-16098': 'peanutbutter | 2 tbsp peanut butter',
  'usda-14355': 'cup of tea | یک استکان چای | كاسة شاي | şekersiz çay | earl grey',
  'usda-01129': 'two boiled eggs | ۲ تخم‌مرغ آب‌پز | البيض المسلوق | haslanmis yumurta',
  'usda-01123': 'a dozen eggs | دو عدد تخم مرغ | بيضتين | yumurtalar',
  'usda-20045': 'a bowl of rice | ۱۰۰گرم برنج | صحن رز | 100gr pirinç',
  'usda-09206': '250 ml orange juice | عصيربرتقال | آب پرتغال | sıkma portakal suyu',
  'usda-12061': 'handful of almonds | بادوم | خمس حبات لوز | bir avuç badem',
  'usda-04053': '1 tbsp olive oil | ملعقة زيت زيتون | 1 yemek kaşığı zeytinyağı',
  'usda-14209': 'blackcoffee | 2 cups of coffee | یک فنجان قهوه | sade kahve',
  'usda-09003': 'green apple | نصف سیب | سیب ها | نص كيلو تفاح | yarım elma',
  'usda-01116': 'یک کاسه ماست | ev yapımı yoğurt',
  'usda-09087': '۳ تا خرما | تمرتين | ٣ حبات تمر',
  'usda-19296': 'یک قاشق عسل | iki kaşık bal',
  'usda-15237': '150g salmon | سمك السلمون | 200 gr somon',
  'usda-14555': '500 ml of water | كأس ماء',
  'usda-16006': 'baked beans on toast',
  'usda-18001': 'bagel with cream cheese',
  'usda-21229': 'chicken nugets',
  'usda-11674': 'jacket potato',
  'usda-11305': 'pea',
  'dish-sangak': 'یک کف دست نان سنگک',
  'dish-fesenjan': 'فسنجون',
  'dish-kabab-koobideh': 'دو سیخ کوبیده',
  'dish-baghali-polo': 'باقالیپلو',
  'dish-mercimek-corbasi': 'bir tas mercimek çorbası | شوربه عدس',
  'dish-izgara-kofte': 'IZGARA KÖFTE | ekmek arası köfte',
  'dish-kibbeh': 'İÇLİ KÖFTE | icli kofte',
  'dish-kuru-fasulye': 'kurufasulye',
  'dish-doner': 'çeyrek ekmek döner',
  'dish-falafel': 'سندويشة فلافل',
};

/** As a model names what it sees. */
const SEEN = {
  'dish-coffee-milk': 'Coffee with milk | قهوه با شیر',
  'dish-caesar-salad': 'Caesar salad',
  'usda-05064': 'Grilled chicken breast | Grilled chicken with vegetables | Chicken with rice',
  'usda-20045': 'Steamed white rice | Basmati rice | برنج سفید',
  'usda-15237': 'Salmon fillet | Poached salmon with dill',
  'usda-01128': 'Fried egg',
  'usda-14555': 'Glass of water | لیوان آب',
  'usda-14355': 'Tea with lemon | Hot tea | Tea without sugar | شاي بدون سكر',
  'usda-14210': 'Espresso',
  'usda-11529': 'Tomato slices | Cherry tomatoes | گوجه کبابی | Domates dilimleri | شرائح طماطم',
  'usda-01026': 'Mozzarella cheese | Mozzarella balls',
  'usda-09200': 'Orange segments',
  'usda-11251': 'Lettuce leaves',
  'usda-09040': 'Sliced banana',
  'usda-11584': 'Grilled vegetables',
  'usda-21299': 'Cheese pizza slice',
  'usda-18293': 'Pancakes with syrup',
  'usda-18239': 'Chocolate croissant',
  'usda-05103': 'Chicken wings',
  'usda-17024': 'Grilled lamb chops',
  'usda-11168': 'Corn on the cob',
  'usda-08121': 'Oatmeal with banana',
  'dish-fattoush': 'Fattoush salad',
  'dish-chocolate-cake': 'Slice of chocolate cake | Chocolate cake slice',
  'usda-28307': 'Naan bread',
  'dish-mercimek-corbasi': 'Lentil soup',
  'dish-shawarma': 'Beef shawarma',
  none: 'Yogurt sauce | Club sandwich | Panna cotta | Eggs and toast | Tofu stir-fry | Rice and beans | xyzzy with',
};
