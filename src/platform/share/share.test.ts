import { expect, it, onTestFinished, vi } from 'vitest';
import { createNativeShareDevice } from '.';

const createDevice = (answer: () => Promise<void> = async () => {}, takesFiles = true) => {
  const shared: ShareData[] = [];
  const device = createNativeShareDevice({
    canShare: () => takesFiles,
    share: (data = {}) => {
      shared.push(data);
      return answer();
    },
  });
  return { device: device!, shared };
};

it('tells a closed sheet from one that failed', async () => {
  const closed = createDevice(() => Promise.reject(new DOMException('closed', 'AbortError')));
  expect(await closed.device.shareText('Hello', 'Title')).toBe('dismissed');
  const failing = createDevice(() => Promise.reject(new DOMException('no', 'NotAllowedError')));
  await expect(failing.device.shareText('Hello', 'Title')).rejects.toThrow('no');
  const { device, shared } = createDevice();
  expect(await device.shareText('Hello', 'Title')).toBe('shared');
  expect(shared).toEqual([{ text: 'Hello', title: 'Title' }]);
});

it('shares the file that was written, under its own name', async () => {
  const { device, shared } = createDevice();
  const folder = device.cacheDir();
  await device.writeFile(`${folder}/card.png`, btoa('\x89PNG'));
  expect(await device.listFiles(folder)).toEqual(['card.png']);
  await device.shareFile(`file://${folder}/card.png`, 'image/png', 'Title');
  const [file] = shared[0]?.files ?? [];
  expect([file?.name, file?.type]).toEqual(['card.png', 'image/png']);
  expect(new Uint8Array(await file!.arrayBuffer())).toEqual(
    new Uint8Array([0x89, 0x50, 0x4e, 0x47]),
  );
  await device.deleteFile(`${folder}/card.png`);
  await device.deleteFile(`${folder}/card.png`);
  expect(await device.listFiles(folder)).toEqual([]);
  await expect(device.shareFile(`file://${folder}/card.png`, 'image/png', '')).rejects.toThrow();
});

it('saves the file where the sheet takes none', async () => {
  const link = { download: '', click: vi.fn() };
  vi.stubGlobal('document', { createElement: () => link });
  onTestFinished(() => void vi.unstubAllGlobals());
  const { device, shared } = createDevice(undefined, false);
  await device.writeFile('/cache/card.png', btoa('PNG'));
  await device.shareFile('file:///cache/card.png', 'image/png', 'Title');
  expect([shared, link.download, link.click.mock.calls.length]).toEqual([[], 'card.png', 1]);
});

it('is absent where nothing can be shared', () => {
  expect(createNativeShareDevice({})).toBeNull();
});
