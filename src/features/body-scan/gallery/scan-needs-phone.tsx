import type { GallerySection } from '@/ui/gallery/section';
import { BodyScanNeedsPhone } from '../screens/BodyScanNeedsPhone';

/** Only a build that is made without the scan shows it anywhere else. */
export const section: GallerySection = {
  id: 'scan-needs-phone',
  title: 'A build without the body scan',
  render: () => (
    <BodyScanNeedsPhone
      platform="mac"
      onDownloadAndroid={nothing}
      onHowItWorks={nothing}
      onClose={nothing}
    />
  ),
};

const nothing = () => {};
