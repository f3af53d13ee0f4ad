import { AppRegistry } from 'react-native';
import { createI18n, directionOf, isSupportedLanguage, loadLanguage } from '@/i18n';
import { loadFonts } from '../fonts';
import type { ThemePreference } from '../theme';
import { Gallery } from './Gallery';
import type { GallerySection } from './section';

/*
 * The development server shows the gallery at /gallery.html. The address chooses what is shown:
 *   section  the id of one section, all of them when absent
 *   scheme   light, dark or system
 *   lang     en, fa, ar or tr
 *   text     the device's text size, 1 being the ordinary one
 */
const parameters = new URLSearchParams(location.search);
const asked = parameters.get('lang');
const language = isSupportedLanguage(asked) ? asked : 'en';
const scheme = (parameters.get('scheme') ?? 'system') as ThemePreference;
const textScale = Number(parameters.get('text') ?? 1);

const sections = Object.values(
  import.meta.glob<{ section: GallerySection }>(
    ['./sections/*.tsx', '/src/features/*/gallery/*.tsx'],
    { eager: true },
  ),
).map((module) => module.section);

const root = document.documentElement;
root.lang = language;
root.dir = directionOf(language);
root.style.fontSize = `${textScale * 100}%`;
document.body.style.overflow = 'visible';

await Promise.all([loadLanguage(language), loadFonts(language)]);
createI18n(language);

AppRegistry.registerComponent('Gallery', () => () => (
  <Gallery
    sections={sections}
    only={parameters.get('section')}
    scheme={scheme}
    direction={directionOf(language)}
  />
));
AppRegistry.runApplication('Gallery', { rootTag: document.getElementById('root') });
