// The real application, but with the ports that a test has put on the page. It is never shipped.
import { openApplication } from '@/app/boot/open';
import type { Ports } from '@/app/composition/default-services';

openApplication((globalThis as { scriptedPorts?: Ports }).scriptedPorts);
