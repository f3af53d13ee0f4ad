/*
 * Lets the person change or remove one stored scan session. The note is edited as a local copy and
 * goes to the service on a press of the save button, and the card then tells whether that worked.
 * Deletion takes two presses: the first puts a question in place of the button, the second calls
 * the service. The two components share no state.
 */
import { useRef, useState } from 'react';
import { View } from 'react-native';
import { useSaving } from '@/app/services';
import { AppText, Button, Card, Errors, TextField, useFocusAfter } from '@/ui';
import { Caption, CardTitle, SavedNotice } from '../components/texts';
import { useBodyService } from '../hooks';
import { NOTE_MAX, type ScanSession } from '../records';
import { useBodyTexts } from '../useBodyTexts';

// Both are begun anew for each session, by their key.

export const NoteCard = ({ session }: { session: ScanSession }) => {
  const { t } = useBodyTexts();
  const service = useBodyService();
  // A missing note counts as '', so a blank field leaves the button disabled, while emptying the
  // note 'tired' can be saved, as '' differs from it.
  const stored = session.note ?? '';
  const [text, setText] = useState(stored);
  const [isSaved, setSaved] = useState(false);
  const saving = useSaving();
  const save = () =>
    saving.save(
      () => service.setScanNote(session.id, text),
      () => {
        // The button compares the trimmed text with the stored note, so the field takes the
        // trimmed form too: ' tired ' becomes 'tired'.
        setText(text.trim());
        setSaved(true);
      },
    );
  return (
    <Card style={{ gap: 10 }} testID="composition-note">
      <CardTitle title={t('body.composition.note')} />
      <Caption>{t('body.composition.noteHint')}</Caption>
      <TextField
        label={t('body.composition.note')}
        labelHidden
        value={text}
        onChangeText={(typed) => {
          setText(typed);
          // The notice speaks of the text as it was saved, so the next edit takes it away.
          setSaved(false);
        }}
        placeholder={t('body.composition.notePlaceholder')}
        maxLength={NOTE_MAX}
        multiline
        inCard
        testID="composition-note-input"
      />
      <Errors keys={saving.errors} />
      <Button
        kind="secondary"
        label={t('body.composition.saveNote')}
        disabled={text.trim() === stored}
        onPress={save}
        testID="composition-note-save"
      />
      <SavedNotice
        text={isSaved && t('body.composition.noteSaved')}
        testID="composition-note-saved"
      />
    </Card>
  );
};

export const DeleteSession = ({ sessionId }: { sessionId: string }) => {
  const { t } = useBodyTexts();
  const service = useBodyService();
  const [isAsking, setAsking] = useState(false);
  const place = useRef<View>(null);
  // A change of isAsking removes the button that was just pressed. The ref sits on the outer View
  // because that one stays mounted through the swap.
  useFocusAfter(isAsking, place, 'control');
  return (
    <View ref={place}>
      {isAsking ? (
        <Card>
          <AppText role="alert">{t('body.composition.deleteConfirm')}</AppText>
          <Button
            kind="destructive"
            icon="trash"
            label={t('body.composition.deleteYes')}
            onPress={() => service.deleteScanSession(sessionId)}
            testID="composition-delete-confirm"
          />
          <Button
            kind="ghost"
            label={t('body.composition.deleteNo')}
            onPress={() => setAsking(false)}
            testID="composition-delete-keep"
          />
        </Card>
      ) : (
        <Button
          kind="ghost"
          label={t('body.composition.delete')}
          onPress={() => setAsking(true)}
          testID="composition-delete"
        />
      )}
    </View>
  );
};
