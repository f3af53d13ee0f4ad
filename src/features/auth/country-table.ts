/**
 * Region code, calling code and the names in English and Persian, as ISO 3166, E.164 and the Unicode
 * CLDR have them, in the order of the region codes.
 */
export const COUNTRY_TABLE = `
AC|247|Ascension Island|جزایر آسنسیون
AD|376|Andorra|آندورا
AE|971|United Arab Emirates|امارات متحدهٔ عربی
AF|93|Afghanistan|افغانستان
AG|1|Antigua & Barbuda|آنتیگوا و باربودا
AI|1|Anguilla|آنگویلا
AL|355|Albania|آلبانی
AM|374|Armenia|ارمنستان
AO|244|Angola|آنگولا
AR|54|Argentina|آرژانتین
AS|1|American Samoa|ساموآی امریکا
AT|43|Austria|اتریش
AU|61|Australia|استرالیا
AW|297|Aruba|آروبا
AX|358|Åland Islands|جزایر آلاند
AZ|994|Azerbaijan|جمهوری آذربایجان
BA|387|Bosnia & Herzegovina|بوسنی و هرزگوین
BB|1|Barbados|باربادوس
BD|880|Bangladesh|بنگلادش
BE|32|Belgium|بلژیک
BF|226|Burkina Faso|بورکینافاسو
BG|359|Bulgaria|بلغارستان
BH|973|Bahrain|بحرین
BI|257|Burundi|بوروندی
BJ|229|Benin|بنین
BL|590|St. Barthélemy|سن بارتلمی
BM|1|Bermuda|برمودا
BN|673|Brunei|برونئی
BO|591|Bolivia|بولیوی
BQ|599|Caribbean Netherlands|جزایر کارائیب هلند
BR|55|Brazil|برزیل
BS|1|Bahamas|باهاما
BT|975|Bhutan|بوتان
BW|267|Botswana|بوتسوانا
BY|375|Belarus|بلاروس
BZ|501|Belize|بلیز
CA|1|Canada|کانادا
CC|61|Cocos (Keeling) Islands|جزایر کوکوس
CD|243|Congo - Kinshasa|کنگو - کینشاسا
CF|236|Central African Republic|جمهوری افریقای مرکزی
CG|242|Congo - Brazzaville|کنگو - برازویل
CH|41|Switzerland|سوئیس
CI|225|Côte d’Ivoire|ساحل عاج
CK|682|Cook Islands|جزایر کوک
CL|56|Chile|شیلی
CM|237|Cameroon|کامرون
CN|86|China|چین
CO|57|Colombia|کلمبیا
CR|506|Costa Rica|کاستاریکا
CU|53|Cuba|کوبا
CV|238|Cape Verde|کیپ‌ورد
CW|599|Curaçao|کوراسائو
CX|61|Christmas Island|جزیرهٔ کریسمس
CY|357|Cyprus|قبرس
CZ|420|Czechia|چک
DE|49|Germany|آلمان
DJ|253|Djibouti|جیبوتی
DK|45|Denmark|دانمارک
DM|1|Dominica|دومینیکا
DO|1|Dominican Republic|جمهوری دومینیکن
DZ|213|Algeria|الجزایر
EC|593|Ecuador|اکوادور
EE|372|Estonia|استونی
EG|20|Egypt|مصر
EH|212|Western Sahara|صحرای غربی
ER|291|Eritrea|اریتره
ES|34|Spain|اسپانیا
ET|251|Ethiopia|اتیوپی
FI|358|Finland|فنلاند
FJ|679|Fiji|فیجی
FK|500|Falkland Islands|جزایر فالکلند
FM|691|Micronesia|میکرونزی
FO|298|Faroe Islands|جزایر فارو
FR|33|France|فرانسه
GA|241|Gabon|گابن
GB|44|United Kingdom|بریتانیا
GD|1|Grenada|گرنادا
GE|995|Georgia|گرجستان
GF|594|French Guiana|گویان فرانسه
GG|44|Guernsey|گرنزی
GH|233|Ghana|غنا
GI|350|Gibraltar|جبل‌الطارق
GL|299|Greenland|گرینلند
GM|220|Gambia|گامبیا
GN|224|Guinea|گینه
GP|590|Guadeloupe|گوادلوپ
GQ|240|Equatorial Guinea|گینهٔ استوایی
GR|30|Greece|یونان
GT|502|Guatemala|گواتمالا
GU|1|Guam|گوام
GW|245|Guinea-Bissau|گینهٔ بیسائو
GY|592|Guyana|گویان
HK|852|Hong Kong SAR China|هنگ‌کنگ، منطقهٔ ویژهٔ اداری چین
HN|504|Honduras|هندوراس
HR|385|Croatia|کرواسی
HT|509|Haiti|هائیتی
HU|36|Hungary|مجارستان
ID|62|Indonesia|اندونزی
IE|353|Ireland|ایرلند
IL|972|Israel|اسرائیل
IM|44|Isle of Man|جزیرهٔ من
IN|91|India|هند
IO|246|British Indian Ocean Territory|قلمرو بریتانیا در اقیانوس هند
IQ|964|Iraq|عراق
IR|98|Iran|ایران
IS|354|Iceland|ایسلند
IT|39|Italy|ایتالیا
JE|44|Jersey|جرزی
JM|1|Jamaica|جامائیکا
JO|962|Jordan|اردن
JP|81|Japan|ژاپن
KE|254|Kenya|کنیا
KG|996|Kyrgyzstan|قرقیزستان
KH|855|Cambodia|کامبوج
KI|686|Kiribati|کیریباتی
KM|269|Comoros|کومور
KN|1|St. Kitts & Nevis|سنت کیتس و نویس
KP|850|North Korea|کرهٔ شمالی
KR|82|South Korea|کرهٔ جنوبی
KW|965|Kuwait|کویت
KY|1|Cayman Islands|جزایر کِیمن
KZ|7|Kazakhstan|قزاقستان
LA|856|Laos|لائوس
LB|961|Lebanon|لبنان
LC|1|St. Lucia|سنت لوسیا
LI|423|Liechtenstein|لیختن‌اشتاین
LK|94|Sri Lanka|سری‌لانکا
LR|231|Liberia|لیبریا
LS|266|Lesotho|لسوتو
LT|370|Lithuania|لیتوانی
LU|352|Luxembourg|لوکزامبورگ
LV|371|Latvia|لتونی
LY|218|Libya|لیبی
MA|212|Morocco|مراکش
MC|377|Monaco|موناکو
MD|373|Moldova|مولداوی
ME|382|Montenegro|مونته‌نگرو
MF|590|St. Martin|سنت مارتین
MG|261|Madagascar|ماداگاسکار
MH|692|Marshall Islands|جزایر مارشال
MK|389|North Macedonia|مقدونیهٔ شمالی
ML|223|Mali|مالی
MM|95|Myanmar (Burma)|میانمار (برمه)
MN|976|Mongolia|مغولستان
MO|853|Macao SAR China|ماکائو، منطقهٔ ویژهٔ اداری چین
MP|1|Northern Mariana Islands|جزایر ماریانای شمالی
MQ|596|Martinique|مارتینیک
MR|222|Mauritania|موریتانی
MS|1|Montserrat|مونت‌سرات
MT|356|Malta|مالت
MU|230|Mauritius|موریس
MV|960|Maldives|مالدیو
MW|265|Malawi|مالاوی
MX|52|Mexico|مکزیک
MY|60|Malaysia|مالزی
MZ|258|Mozambique|موزامبیک
NA|264|Namibia|نامیبیا
NC|687|New Caledonia|کالدونیای جدید
NE|227|Niger|نیجر
NF|672|Norfolk Island|جزیرهٔ نورفولک
NG|234|Nigeria|نیجریه
NI|505|Nicaragua|نیکاراگوئه
NL|31|Netherlands|هلند
NO|47|Norway|نروژ
NP|977|Nepal|نپال
NR|674|Nauru|نائورو
NU|683|Niue|نیوئه
NZ|64|New Zealand|نیوزیلند
OM|968|Oman|عمان
PA|507|Panama|پاناما
PE|51|Peru|پرو
PF|689|French Polynesia|پلی‌نزی فرانسه
PG|675|Papua New Guinea|پاپوا گینهٔ نو
PH|63|Philippines|فیلیپین
PK|92|Pakistan|پاکستان
PL|48|Poland|لهستان
PM|508|St. Pierre & Miquelon|سن پیر و میکلن
PR|1|Puerto Rico|پورتوریکو
PS|970|Palestinian Territories|سرزمین‌های فلسطینی
PT|351|Portugal|پرتغال
PW|680|Palau|پالائو
PY|595|Paraguay|پاراگوئه
QA|974|Qatar|قطر
RE|262|Réunion|رئونیون
RO|40|Romania|رومانی
RS|381|Serbia|صربستان
RU|7|Russia|روسیه
RW|250|Rwanda|رواندا
SA|966|Saudi Arabia|عربستان سعودی
SB|677|Solomon Islands|جزایر سلیمان
SC|248|Seychelles|سیشل
SD|249|Sudan|سودان
SE|46|Sweden|سوئد
SG|65|Singapore|سنگاپور
SH|290|St. Helena|سنت هلن
SI|386|Slovenia|اسلوونی
SJ|47|Svalbard & Jan Mayen|سوالبارد و یان ماین
SK|421|Slovakia|اسلواکی
SL|232|Sierra Leone|سیرالئون
SM|378|San Marino|سان‌مارینو
SN|221|Senegal|سنگال
SO|252|Somalia|سومالی
SR|597|Suriname|سورینام
SS|211|South Sudan|سودان جنوبی
ST|239|São Tomé & Príncipe|سائوتومه و پرینسیپ
SV|503|El Salvador|السالوادور
SX|1|Sint Maarten|سنت مارتن
SY|963|Syria|سوریه
SZ|268|Eswatini|اسواتینی
TA|290|Tristan da Cunha|تریستان دا کونا
TC|1|Turks & Caicos Islands|جزایر تورکس و کایکوس
TD|235|Chad|چاد
TG|228|Togo|توگو
TH|66|Thailand|تایلند
TJ|992|Tajikistan|تاجیکستان
TK|690|Tokelau|توکلائو
TL|670|Timor-Leste|تیمور-لسته
TM|993|Turkmenistan|ترکمنستان
TN|216|Tunisia|تونس
TO|676|Tonga|تونگا
TR|90|Türkiye|ترکیه
TT|1|Trinidad & Tobago|ترینیداد و توباگو
TV|688|Tuvalu|تووالو
TW|886|Taiwan|تایوان
TZ|255|Tanzania|تانزانیا
UA|380|Ukraine|اوکراین
UG|256|Uganda|اوگاندا
US|1|United States|ایالات متحده
UY|598|Uruguay|اروگوئه
UZ|998|Uzbekistan|ازبکستان
VA|39|Vatican City|واتیکان
VC|1|St. Vincent & Grenadines|سنت وینسنت و گرنادین
VE|58|Venezuela|ونزوئلا
VG|1|British Virgin Islands|جزایر ویرجین بریتانیا
VI|1|U.S. Virgin Islands|جزایر ویرجین ایالات متحده
VN|84|Vietnam|ویتنام
VU|678|Vanuatu|وانواتو
WF|681|Wallis & Futuna|والیس و فوتونا
WS|685|Samoa|ساموآ
XK|383|Kosovo|کوزوو
YE|967|Yemen|یمن
YT|262|Mayotte|مایوت
ZA|27|South Africa|افریقای جنوبی
ZM|260|Zambia|زامبیا
ZW|263|Zimbabwe|زیمبابوه
`;
