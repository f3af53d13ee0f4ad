/** The IANA name of the zone that the phone's clocks show now. */
export const deviceTimeZone = (): string => new Intl.DateTimeFormat().resolvedOptions().timeZone;

/** Whether that zone's clocks show another time than the phone's. One that nobody knows has no clocks. */
export const showsOtherTime = (timeZone: string, at: Date): boolean => {
  try {
    return at.toLocaleString('en', { timeZone }) !== at.toLocaleString('en');
  } catch {
    return false;
  }
};

/**
 * A known zone's name in its own capitals. It never becomes another name of the same zone, which is
 * what platforms answer: whoever chose Kolkata must not find Calcutta.
 */
export const spellTimeZone = (name: string): string => {
  const known = new Intl.DateTimeFormat('en', { timeZone: name }).resolvedOptions().timeZone;
  const lower = name.toLowerCase();
  if (known.toLowerCase() === lower) return known;
  return (
    IRREGULAR.find((irregular) => irregular.toLowerCase() === lower) ??
    lower.replace(/(^|[/_-])([a-z])/g, (_, before, letter) => before + letter.toUpperCase())
  );
};

/** Older names whose capitals are not those at the beginning of each word. */
const IRREGULAR = `CET CST6CDT EET EST EST5EDT HST MET MST MST7MDT PST8PDT WET GMT GMT0 GMT+0 GMT-0
  UTC UCT GB GB-Eire NZ NZ-CHAT PRC ROC ROK W-SU Etc/GMT Etc/GMT0 Etc/GMT+0 Etc/GMT-0 Etc/UTC Etc/UCT
  US/Alaska US/Aleutian US/Arizona US/Central US/East-Indiana US/Eastern US/Hawaii
  US/Indiana-Starke US/Michigan US/Mountain US/Pacific US/Samoa Australia/ACT Australia/LHI
  Australia/NSW Brazil/DeNoronha Chile/EasterIsland Mexico/BajaNorte Mexico/BajaSur
  America/Knox_IN America/Argentina/ComodRivadavia`.split(/\s+/);
