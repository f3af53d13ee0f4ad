import { useState } from 'react';
import type { RouteProps } from '@/ui/navigation';
import { useMedication } from '../hooks';
import { AddMedication } from '../parts/add/AddMedication';
import { EditMedication } from '../parts/add/EditMedication';
import { MissingMedication } from '../parts/MissingMedication';

/** Adds a medication, or changes the one that is named. */
export const MedicationEditScreen = ({ navigation, route }: RouteProps<'MedicationEdit'>) => {
  const id = route.params?.medicationId;
  const medication = useMedication(id ?? '');
  const [opened] = useState(medication);
  const [isDeleted, setDeleted] = useState(false);
  if (id === undefined) return <AddMedication navigation={navigation} route={route} />;
  // Deleted from here, the form stays as it was until it has left the screen.
  const shown = isDeleted ? opened : medication;
  if (!shown) return <MissingMedication />;
  return (
    <EditMedication medication={shown} navigation={navigation} onDeleted={() => setDeleted(true)} />
  );
};
