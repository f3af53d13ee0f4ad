import { AppRegistry } from 'react-native';
import type { StorageAnswer } from '@/platform/storage';
import { Boot } from './Boot';
import { startApplication } from './start';

const APPLICATION = 'GeltoCompanion';

/** Until something can be shown, the page keeps what it came with: a hint for slow connections. */
export const showApplication = async (opening: Promise<StorageAnswer>): Promise<void> => {
  const first = await startApplication(false, opening);
  AppRegistry.registerComponent(APPLICATION, () => Boot);
  AppRegistry.runApplication(APPLICATION, {
    initialProps: { first },
    rootTag: document.getElementById('root'),
  });
};
