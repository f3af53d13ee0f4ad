import type { Page } from 'playwright-core';
import { expect, inject, it } from 'vitest';
import { setLocal } from '@/data/local-keys';
import { addMeasurement, setBodySettings, stampOf } from '@/features/body/store';
import { type ScriptedScale, scriptScale, WEIGH_IN } from './scripted/scale';
import { launchBrowser, openContext } from './support/browser';
import { seedContext } from './support/diary/context';
import { clock } from './support/moment';
import { seedOnboarded } from './support/seed';

const press = async (page: Page, ...testIds: string[]) => {
  for (const testId of testIds) await page.getByTestId(testId).last().click();
};

const SERVICE = '0000181b-0000-1000-8000-00805f9b34fb';
const MEASUREMENT = '00002a9c-0000-1000-8000-00805f9b34fb';
const NOTIFY_SWITCH = '00002902-0000-1000-8000-00805f9b34fb';
const address = '09:09:09:09:09:09';

/** A scale behind the browser's own Bluetooth. It lasts until the page is loaded again. */
const emulateScale = async (page: Page) => {
  const session = await page.context().browser()!.newBrowserCDPSession();
  await session.send('BluetoothEmulation.enable', { state: 'powered-on', leSupported: true });
  await session.send('BluetoothEmulation.simulatePreconnectedPeripheral', {
    address,
    name: 'MIBFS',
    manufacturerData: [],
    knownServiceUuids: [SERVICE],
  });
  const { serviceId } = await session.send('BluetoothEmulation.addService', {
    address,
    serviceUuid: SERVICE,
  });
  const { characteristicId } = await session.send('BluetoothEmulation.addCharacteristic', {
    serviceId,
    characteristicUuid: MEASUREMENT,
    properties: { read: true, indicate: true },
  });
  await session.send('BluetoothEmulation.addDescriptor', {
    characteristicId,
    descriptorUuid: NOTIFY_SWITCH,
  });
  session.on('BluetoothEmulation.gattOperationReceived', ({ type }) => {
    void session.send('BluetoothEmulation.simulateGATTOperationResponse', {
      address,
      type,
      code: 0,
    });
  });
  session.on('BluetoothEmulation.characteristicOperationReceived', ({ type }) => {
    void session.send('BluetoothEmulation.simulateCharacteristicOperationResponse', {
      characteristicId,
      type,
      code: 0,
      ...(type === 'read' && { data: Buffer.from(WEIGH_IN).toString('base64') }),
    });
  });

  const chooser = await page.context().newCDPSession(page);
  await chooser.send('DeviceAccess.enable');
  // A prompt is told again with each device found, and a second answer crashes the browser.
  const answered = new Set<string>();
  chooser.on('DeviceAccess.deviceRequestPrompted', ({ id, devices: [device] }) => {
    if (!device || answered.has(id)) return;
    answered.add(id);
    void chooser.send('DeviceAccess.selectPrompt', { id, deviceId: device.id });
  });

  // The emulation cannot notify, but a value that is read fires the same event.
  await page.evaluate(`{
    const { prototype } = BluetoothRemoteGATTCharacteristic;
    const { startNotifications } = prototype;
    prototype.startNotifications = async function () {
      await startNotifications.call(this);
      globalThis.scaleConnection = this.service.device.gatt;
      void this.readValue();
      return this;
    };
  }`);
};

it("weighs through the browser's Bluetooth, and saves one weigh-in once", async () => {
  const browser = await launchBrowser(['--enable-features=WebBluetooth']);
  try {
    const page = await (await openContext(browser, { serviceWorkers: 'block' })).newPage();
    await seedOnboarded(page, inject('appUrl'), (db) => {
      const context = seedContext(db);
      // Another scale is remembered than the one that is picked.
      setLocal(db, 'body.mi_scale_id', 'OLD');
      setBodySettings(context, { sex: 'female', heightCm: 165 });
      const values = { waist: 88, neck: 34, hip: 108 };
      addMeasurement(context, { ...stampOf(clock()), values, source: 'manual' });
    });
    await page.goto(inject('appUrl'));
    await emulateScale(page);
    await press(page, 'tab-progress');
    await page.getByText('About 35–43%').waitFor();

    await press(page, 'body-weigh-in', 'scale-start');
    await page.getByText(/Found a smart scale \(.?IBFS/).waitFor();
    await press(page, 'scale-use');
    await page.getByText('Your scale says 80.4 kg').waitFor();
    await page.waitForFunction(() => !Object(globalThis).scaleConnection.connected);
    await press(page, 'scale-its-me');
    for (const line of ['Lean mass 51.1 kg', 'Body fat 36.5%', 'Body water 36.5 kg (45.4%)']) {
      await page.getByText(line).waitFor();
    }
    await press(page, 'scale-done');
    await page.getByTestId('scale-weigh-in-screen').waitFor({ state: 'detached' });

    await press(page, 'body-weigh-in', 'scale-start', 'scale-its-me');
    await page.getByText('This weigh-in is already saved.').waitFor();
    await press(page, 'scale-done');
    await page.getByText('1 weigh-in in the last 30 days.').waitFor();
  } finally {
    await browser.close();
  }
});

it('says why a scale cannot be read or saved, and listens only while it is in front', async () => {
  const browser = await launchBrowser();
  try {
    const page = await (await openContext(browser, { serviceWorkers: 'block' })).newPage();
    const scale = (change: Partial<ScriptedScale>) =>
      page.evaluate(
        (given): ScriptedScale => Object.assign(Object(globalThis).scale, given),
        change,
      );
    await scriptScale(page, null);
    await seedOnboarded(page, inject('scriptedUrl'));
    await page.goto(inject('scriptedUrl'));
    await press(page, 'tab-progress', 'body-weigh-in');

    await scale({ answer: 'denied' });
    await press(page, 'scale-start');
    await page.getByRole('alert').getByText("browser's site settings").waitFor();
    await scale({ answer: 'ready' });
    await press(page, 'scale-try-again');
    await page.getByText('Step on it now').waitFor();
    await page.clock.fastForward(6000);
    await page.getByText('Step off and on again.').waitFor();
    await press(page, 'scale-manual');
    await page.getByTestId('scale-reading-screen').waitFor();
    expect((await scale({})).scans).toBe(0);
    await press(page, 'header-back');

    // 4.5 kg: the cat.
    await scale({ bytes: [...WEIGH_IN.slice(0, -2), 0x84, 0x03] });
    await press(page, 'scale-start', 'scale-use');
    await page.getByText('the weight log starts at 20 kg').waitFor();
    expect(await page.getByTestId('scale-its-me').isDisabled()).toBe(true);

    await scale({ bytes: WEIGH_IN });
    await press(page, 'scale-not-me', 'scale-its-me', 'scale-sex-female');
    await page.getByText('The estimate needs your height.').waitFor();
  } finally {
    await browser.close();
  }
});
