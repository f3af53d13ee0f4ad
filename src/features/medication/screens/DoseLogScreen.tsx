/*
 * Turns the route's parameters into one of three views: a notice that something is gone, the form,
 * or the confirmation after saving. The form never navigates by itself; its callbacks set
 * `logged`, which swaps in the confirmation, or `isDeleted`, which holds the form still while the
 * screen leaves. The site chosen on the InjectionSite screen comes back as the `picked` parameter.
 */
import { useRef, useState } from 'react';
import type { ScrollView } from 'react-native';
import { isInstant } from '@/data/values';
import { useFocusAfter } from '@/ui';
import { goBackOrHome, type RouteProps } from '@/ui/navigation';
import { DoseLogForm } from '../components/log/DoseLogForm';
import { DoseLogged } from '../components/log/DoseLogged';
import { MissingMedication } from '../components/MissingMedication';
import { useDoseLog, useMedication } from '../hooks';
import type { DoseLogDraft } from '../records';

type DoseLogProps = RouteProps<'DoseLog'>;

/** Logs one dose, or changes the entry that is named. */
export const DoseLogScreen = (props: DoseLogProps) => {
  // These three values make up the key, so a change in one of them mounts a fresh form with empty
  // state. `picked` is left out: a returned injection site must not wipe what has been entered.
  const { medicationId, logId, scheduledFor } = props.route.params;
  // A reminder may bring another dose to a screen that is open.
  return <DoseLog key={JSON.stringify([medicationId, logId, scheduledFor])} {...props} />;
};

const DoseLog = ({ navigation, route }: DoseLogProps) => {
  const { logId, scheduledFor, isLink, isChosen, picked } = route.params;
  const medication = useMedication(route.params.medicationId);
  const log = useDoseLog(logId);
  // Holds the entry from the first render; later changes to `log` do not reach it.
  const [opened] = useState(log);
  const [isDeleted, setDeleted] = useState(false);
  const [logged, setLogged] = useState<{ id: string; draft: DoseLogDraft } | null>(null);
  const confirmation = useRef<ScrollView>(null);
  useFocusAfter(logged, confirmation, 'title');
  // Deleted from here, the form stays as it was until it has left the screen.
  const shown = isDeleted ? opened : log;
  const close = () => goBackOrHome(navigation);

  if (!medication) return <MissingMedication />;
  const medicationId = medication.id;
  // A new dose has no `logId` and passes. A named entry must exist and belong to this medication.
  if (logId !== undefined && shown?.medicationId !== medicationId) {
    return <MissingMedication text="errors.gone" />;
  }
  if (logged) {
    return (
      <DoseLogged
        medication={medication}
        draft={logged.draft}
        scrollRef={confirmation}
        onDone={close}
        onEdit={() => navigation.replace('DoseLog', { medicationId, logId: logged.id })}
        onFeeling={() => navigation.replace('Checkin')}
      />
    );
  }
  // An existing entry keeps its own slot, even an empty one; the route's slot counts for new
  // entries only.
  const slot = shown ? shown.scheduledFor : scheduledFor;
  return (
    <DoseLogForm
      medication={medication}
      log={shown}
      scheduledFor={isInstant(slot) ? slot : null}
      isLink={isLink ?? false}
      isChosen={isChosen ?? false}
      picked={picked}
      onPickSite={(site) =>
        navigation.navigate('InjectionSite', { medicationId, site, editing: shown !== null })
      }
      onDone={close}
      onDeleted={() => {
        // Set before leaving, or the vanished entry would bring up the "gone" notice on the way
        // out.
        setDeleted(true);
        close();
      }}
      onLogged={(id, draft) => setLogged({ id, draft })}
    />
  );
};
