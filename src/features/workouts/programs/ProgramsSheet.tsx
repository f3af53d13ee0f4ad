/*
 * Lists the available programs in a sheet, from which one can be started, continued or left. The
 * list comes from a query and the running program from the stored progress; comparing the two
 * decides the action of each row. Each action closes the sheet first and then does its work.
 */
import { View } from 'react-native';
import { Button } from '@/ui';
import { GymSheet, SheetHead } from '../components/sheets';
import { AlertLine } from '../components/texts';
import { useWorkoutTexts } from '../format';
import { useProgramProgress, useWorkoutService } from '../hooks';
import { ProgramRow } from './ProgramRow';
import { isFinished } from './progress';
import { usePrograms } from './queries';
import type { ProgramSummary } from './records';

type Props = { visible: boolean; onClose: () => void; onStart: (program: ProgramSummary) => void };

export const ProgramsSheet = ({ visible, onClose, onStart }: Props) => {
  const { t } = useWorkoutTexts();
  const workouts = useWorkoutService();
  const progress = useProgramProgress();
  // The error line needs both a failure and no list, so programs loaded earlier stay usable when a
  // refetch fails.
  const { data: programs, isError } = usePrograms();
  return (
    <GymSheet
      visible={visible}
      onClose={onClose}
      label={t('workouts.home.programs')}
      closeLabel={t('workouts.sheet.close')}
      testID="programs-sheet"
    >
      <SheetHead title={t('workouts.home.programs')} below={t('workouts.programs.keepHint')} />
      {!programs && isError && <AlertLine text="workouts.home.programsOffline" />}
      <View style={{ gap: 8 }}>
        {programs?.map((program) => {
          const { id, days, minutesMin: min, minutesMax: max } = program;
          // A finished program does not count as running, so its row offers a fresh start.
          const isRunning = progress?.id === id && !isFinished(progress, program);
          return (
            <ProgramRow
              key={id}
              program={program}
              meta={t('workouts.home.programMeta', { days, min, max })}
              action={isRunning ? 'continue' : 'start'}
              onAction={() => {
                onClose();
                // Continuing needs nothing beyond closing the sheet, as the program is already
                // under way.
                if (!isRunning) onStart(program);
              }}
            />
          );
        })}
      </View>
      {progress && programs && (
        <Button
          kind="ghost"
          label={t('workouts.programs.leave')}
          onPress={() => {
            onClose();
            workouts.leaveProgram();
          }}
        />
      )}
    </GymSheet>
  );
};
