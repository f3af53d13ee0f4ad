/*
 * Lets the user add, rename and archive symptoms of their own, each change going through the
 * symptoms service and coming back by way of `useCustomSymptoms`. The screen keeps only ids in its
 * state and looks the records up in that list, so the rename card and the spoken notice follow the
 * stored data. One form serves both adding and renaming: its caller says how to store the name and
 * draws the buttons, while the form holds the text, the errors and the guard against storing
 * twice.
 */
import { type ReactNode, useId, useRef, useState } from 'react';
import { View, type ViewStyle } from 'react-native';
import { useSaving } from '@/app/services';
import { useTranslator } from '@/i18n';
import {
  AppText,
  Button,
  Card,
  Errors,
  FootNote,
  IconButton,
  Screen,
  ScreenLead,
  Spoken,
  TextField,
  Touchable,
  useFocusAfter,
  useFontScale,
  usePalette,
} from '@/ui';
import { ClinicianNote } from '../components/ClinicianNote';
import { SymptomIcon } from '../components/SymptomIcon';
import { CheckBadge, TILE_GAP, TileGrid, tileLook } from '../components/TileGrid';
import { useSymptomsService } from '../hooks';
import { useCustomSymptoms } from '../readings';
import { CUSTOM_NAME_MAX, type CustomSymptom } from '../records';

/** Adds, renames and archives the person's own symptoms. */
export const CustomSymptomsScreen = () => {
  const { t } = useTranslator();
  const service = useSymptomsService();
  const customs = useCustomSymptoms();
  // Larger text needs wider tiles: a font scale of 1.3 still gives three columns, 1.31 gives two.
  const columns = useFontScale() > 1.3 ? 2 : 3;
  const [renamedId, setRenamedId] = useState<string | null>(null);
  const renamed = customs.find(({ id }) => id === renamedId);
  const [addedId, setAddedId] = useState<string | null>(null);
  // Finds nothing once the symptom is archived, as the notice below says that it is active.
  const added = customs.find(({ id, archived }) => id === addedId && !archived);
  const list = useRef<View>(null);
  useFocusAfter(renamed?.id, list, renamed ? 'field' : 'control');

  return (
    <Screen testID="custom-symptoms">
      <ScreenLead title={t('symptoms.custom.title')} lead={t('symptoms.custom.lead')} />
      <Card>
        <NameForm
          label={t('symptoms.custom.newName')}
          store={(name) => setAddedId(service.addCustomSymptom(name))}
          testID="custom-new"
        >
          {(submit) => (
            <Button
              icon="plus"
              label={t('symptoms.custom.add')}
              onPress={submit}
              testID="custom-add"
            />
          )}
        </NameForm>
        <Spoken
          text={
            added ? [added.name, t('symptoms.custom.active')].join(t('common.listSeparator')) : null
          }
        />
      </Card>
      <View ref={list} style={{ gap: 18 }}>
        {renamed && (
          <RenameCard key={renamed.id} symptom={renamed} onClose={() => setRenamedId(null)} />
        )}
        {customs.length === 0 ? (
          <Card tone="note">
            <AppText tone="muted">{t('symptoms.custom.empty')}</AppText>
          </Card>
        ) : (
          <>
            <View style={{ gap: TILE_GAP }}>
              <TileGrid
                items={customs}
                columns={columns}
                renderTile={(symptom) => (
                  <Tile {...symptom} onRename={() => setRenamedId(symptom.id)} />
                )}
              />
            </View>
            <FootNote>{t('symptoms.custom.archivedHint')}</FootNote>
          </>
        )}
      </View>
      <ClinicianNote />
    </Screen>
  );
};

type NameFormProps = {
  label: string;
  initial?: string;
  /**
   * Throws to refuse the name; the text then stays in the field, with the errors under it.
   */
  store: (name: string) => void;
  testID: string;
  /** The buttons under the field. */
  children: (submit: () => void) => ReactNode;
};

const NameForm = ({ label, initial = '', store, testID, children }: NameFormProps) => {
  // `initial` counts at the first mount only. The rename card is therefore keyed by the symptom's
  // id, so another symptom starts with its own name and not with the text typed for the last one.
  const [name, setName] = useState(initial);
  const { errors, save } = useSaving();
  // A second press can come before the field is emptied.
  const isStored = useRef(false);
  const submit = () => {
    // Two quick presses on "Itch" can both run the `submit` of one render, where `name` is still
    // "Itch". The first sets the ref at once and the second stops here; a state value would not
    // change until the next render, and the symptom would be added twice.
    if (isStored.current) return;
    save(
      () => store(name),
      () => {
        isStored.current = true;
        setName('');
      },
    );
  };
  return (
    <>
      <TextField
        label={label}
        value={name}
        onChangeText={(text) => {
          // Typing opens the form again. Until then a press after a successful save does nothing,
          // rather than reporting the emptied field as an error.
          isStored.current = false;
          setName(text);
        }}
        onSubmit={submit}
        maxLength={CUSTOM_NAME_MAX}
        invalid={errors.length > 0}
        inCard
        testID={testID}
      />
      <Errors keys={errors} />
      {children(submit)}
    </>
  );
};

const RenameCard = ({ symptom, onClose }: { symptom: CustomSymptom; onClose: () => void }) => {
  const { t } = useTranslator();
  const service = useSymptomsService();
  // Closes only when the write did not throw, so a refused name leaves the card open. An unchanged
  // name makes the service answer false, which closes the card as well.
  const rename = (name: string) => {
    service.renameCustomSymptom(symptom.id, name);
    onClose();
  };
  return (
    <Card>
      <AppText variant="heading" accessibilityRole="header">
        {t('symptoms.custom.renameNamed', { name: symptom.name })}
      </AppText>
      <NameForm
        label={t('symptoms.custom.name')}
        initial={symptom.name}
        store={rename}
        testID="custom-name"
      >
        {(submit) => (
          <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: 8 }}>
            <View style={{ flexGrow: 1 }}>
              <Button kind="outline" label={t('symptoms.checkin.cancel')} onPress={onClose} />
            </View>
            <View style={{ flexGrow: 1 }}>
              <Button label={t('symptoms.custom.save')} onPress={submit} testID="custom-save" />
            </View>
          </View>
        )}
      </NameForm>
    </Card>
  );
};

/**
 * The switch is on while the symptom is active, so a press sends the current `!archived` as the
 * new `archived`. The rename button lies beside the touch area and not inside it, placed over its
 * corner, so pressing it does not toggle the symptom; the top padding keeps the icon clear of it.
 */
const Tile = ({ id, name, archived, onRename }: CustomSymptom & { onRename: () => void }) => {
  const { t } = useTranslator();
  const service = useSymptomsService();
  const palette = usePalette();
  const hintId = useId();
  return (
    <>
      <Touchable
        role="switch"
        label={name}
        describedBy={hintId}
        checked={!archived}
        onPress={() => service.setCustomSymptomArchived(id, !archived)}
        style={[tileLook(!archived, palette), { paddingTop: 34 }]}
      >
        <View style={archived && { opacity: 0.5 }}>
          <SymptomIcon name="custom" />
        </View>
        <AppText variant="caption" bold={!archived} numberOfLines={3} style={CENTRED}>
          {name}
        </AppText>
        <AppText
          variant="micro"
          weight="medium"
          tone={archived ? 'muted' : 'primaryInk'}
          style={[CENTRED, { marginTop: 'auto' }]}
        >
          {t(archived ? 'symptoms.custom.archived' : 'symptoms.custom.active')}
        </AppText>
        {!archived && <CheckBadge />}
        <span id={hintId} hidden>
          {t('symptoms.custom.toggleHint')}
        </span>
      </Touchable>
      <View style={CORNER}>
        <IconButton
          kind="ghost"
          size="small"
          icon="edit"
          accessibilityLabel={t('symptoms.custom.renameNamed', { name })}
          onPress={onRename}
          testID="custom-rename"
        />
      </View>
    </>
  );
};

const CENTRED = { textAlign: 'center', maxWidth: '100%' } as const;

/**
 * `start` follows the reading direction: left in English, right in Arabic.
 */
const CORNER: ViewStyle = { position: 'absolute', top: 0, start: 0 };
