import { AppRegistry } from 'react-native';
import type { StorageAnswer } from '@/platform/storage';
import { Boot } from './Boot';

const APPLICATION = 'GeltoCompanion';

export const showApplication = (early: Promise<StorageAnswer>): void => {
  AppRegistry.registerComponent(APPLICATION, () => Boot);
  AppRegistry.runApplication(APPLICATION, {
    initialProps: { early },
    rootTag: document.getElementById('root'),
  });
};
