import { AppRegistry } from 'react-native';
import type { StorageAnswer } from '@/platform/storage';
import type { Ports } from '../composition/default-services';
import { Boot } from './Boot';
import { startApplication } from './start';

const APPLICATION = 'GeltoCompanion';

/** Until something can be shown, the page keeps what it came with: a hint for slow connections. */
export const showApplication = async (
  opening: Promise<StorageAnswer>,
  ports: Ports,
): Promise<void> => {
  const first = await startApplication(ports, false, opening);
  AppRegistry.registerComponent(APPLICATION, () => Boot);
  AppRegistry.runApplication(APPLICATION, {
    initialProps: { first, ports },
    rootTag: document.getElementById('root'),
  });
};
