import { useState } from 'react';
import type { RouteProps } from '@/ui/navigation';
import { AddMedication } from '../components/add/AddMedication';
import { EditMedication } from '../components/add/EditMedication';
import { MissingMedication } from '../components/MissingMedication';
import { useMedication } from '../hooks';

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
    <EditMedication
      key={shown.id}
      medication={shown}
      navigation={navigation}
      onDeleted={() => setDeleted(true)}
    />
  );
};
