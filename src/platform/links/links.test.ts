import { expect, it } from 'vitest';
import { createAppLinks, type LinkPage } from './links';

type Launch = (launch: { targetURL?: string }) => void;

/** A page that was opened at an address, with the windows that it opens and a way to launch it again. */
const pageAt = (address: string) => {
  const windows: string[] = [];
  let launch: Launch = () => {};
  const page: LinkPage = {
    location: new URL(address) as unknown as Location,
    history: {} as History,
    open: (url) => {
      windows.push(String(url));
      return { opener: {} } as Window;
    },
    launchQueue: {
      setConsumer: (consumer) => {
        launch = consumer;
      },
    },
  };
  const links = createAppLinks(page);
  const arrived: string[] = [];
  links.subscribe((url) => arrived.push(url));
  return { links, arrived, windows, launch: (targetURL: string) => launch({ targetURL }) };
};

it.each([
  ['http://localhost:4173/', null],
  ['http://localhost:4173/?from=home-screen', null],
  ['https://any.example/open/water', 'gelto://open/water'],
  [
    'https://any.example/medication/log?medicationId=m1#x',
    'gelto://medication/log?medicationId=m1#x',
  ],
])('reads the address %s', async (address, link) => {
  expect(await pageAt(address).links.initialUrl()).toBe(link);
});

it('hears of links that are opened while the installed application runs', () => {
  const { arrived, launch } = pageAt('https://any.example/r/AbCd12');
  launch('https://any.example/r/AbCd12');
  launch('https://any.example/');
  launch('https://any.example/r/AbCd12');
  expect(arrived).toEqual(['gelto://r/AbCd12']);
});

it('keeps its own links, sends web addresses to the browser and refuses everything else', async () => {
  const { links, arrived, windows } = pageAt('https://any.example/');
  await links.openUrl('gelto://open/water');
  await links.openUrl('https://elsewhere.example/article');
  for (const url of ['javascript:alert(1)', 'file:///etc/passwd', 'intent://scan/', 'nonsense']) {
    await expect(links.openUrl(url)).rejects.toThrow();
  }
  expect({ arrived, windows }).toEqual({
    arrived: ['gelto://open/water'],
    windows: ['https://elsewhere.example/article'],
  });
});
