/*
 * Offers the less frequent actions on an integration in a menu and hosts the dialogs they open.
 * Four entries open a dialog from a table; regenerating the key and deleting ask for confirmation
 * and then call the server themselves. Results go back through the callbacks of the row, as the
 * menu keeps nothing but the name of the open dialog.
 */
import { ChartColumn, EllipsisVertical, FlaskConical, KeyRound, List, Shuffle, Trash2 } from 'lucide-react';
import { useState } from 'react';
import { isStillThere } from '#core/api/isStillThere.ts';
import { deleteIntegration, regenerateIntegrationKey } from '#core/services/integrations.ts';
import { useConfirmDelete } from '#ui/dialogs/useConfirmDelete.ts';
import { FadeOut } from '#ui/overlay/FadeOut.tsx';
import { MenuButton } from '#ui/overlay/MenuButton.tsx';
import { passFocusOn } from '#ui/overlay/passFocusOn.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { FieldMappingsDialog } from './FieldMappingsDialog.tsx';
import { IntegrationLogsDialog } from './IntegrationLogsDialog.tsx';
import type { IntegrationRowProps } from './IntegrationRow.tsx';
import { IntegrationStatsDialog } from './IntegrationStatsDialog.tsx';
import { TestIntegrationDialog } from './TestIntegrationDialog.tsx';

/**
 * Picked from the props of the row, so a dialog reports changes through the very callback the row
 * uses.
 */
export interface IntegrationDialogProps extends Pick<IntegrationRowProps, 'integration' | 'onChange'> {
  readonly onClose: () => void;
}

/**
 * Each key serves as menu label, React key and name of the open dialog at once, and their order is
 * the order in the menu. A further dialog needs only an entry here, provided its component accepts
 * the shared props.
 */
const DIALOGS = {
  'Field Mappings': { Icon: Shuffle, Content: FieldMappingsDialog },
  'Test Integration': { Icon: FlaskConical, Content: TestIntegrationDialog },
  'View Logs': { Icon: List, Content: IntegrationLogsDialog },
  'View Stats': { Icon: ChartColumn, Content: IntegrationStatsDialog },
} as const;
type DialogName = keyof typeof DIALOGS;

/** What else can be done with an integration. */
export function IntegrationMenu({ integration, onReveal, onChange, onDelete }: IntegrationRowProps) {
  const { id, name } = integration;
  // Undefined while no dialog is open. A single name also means that two of them cannot be open
  // together.
  const [dialog, setDialog] = useState<DialogName>();
  const ask = useConfirmDelete();

  // The old key stops working on the server, so the new one must reach the list at once. It is
  // stored first and then revealed, ready to be copied into the systems that need it.
  const regenerate = () =>
    ask({
      title: 'Regenerate API Key?',
      message: 'This will invalidate the current API key. Any systems using it will need to be updated.',
      async onConfirm() {
        const answer = await regenerateIntegrationKey(id);
        // Leaves before onChange, so after a failure the row goes on showing the key it had.
        if (!answer.success) return toastFailure(answer, 'Failed to regenerate API key');
        toastSuccess('API key regenerated');
        onChange({ api_key: answer.api_key });
        onReveal(true);
      },
    });
  // Deletes on the server first and drops the row afterwards. The row contains this menu, so
  // dropping it also removes the element the focus returns to.
  const remove = () =>
    ask({
      title: 'Delete Integration?',
      message: `Are you sure you want to delete "${name}"?`,
      async onConfirm() {
        const answer = await deleteIntegration(id);
        // The answer is judged by isStillThere instead of its success flag, and the row stays in
        // the list when that says yes.
        if (isStillThere(answer)) return toastFailure(answer, 'Failed to delete integration');
        toastSuccess('Integration deleted');
        setTimeout(onDelete); // once the question has given the focus back to the menu, which passes it on
      },
    });

  return (
    <>
      <MenuButton
        ref={passFocusOn}
        Icon={EllipsisVertical}
        label="Actions"
        subject={name}
        entries={[
          ...(Object.keys(DIALOGS) as DialogName[]).map((label) => ({
            Icon: DIALOGS[label].Icon,
            label,
            onPick: () => setDialog(label),
          })),
          { Icon: KeyRound, label: 'Regenerate Key', onPick: regenerate },
          'rule',
          { Icon: Trash2, label: 'Delete', isDanger: true, onPick: remove },
        ]}
      />
      {Object.entries(DIALOGS).map(([label, { Content }]) => (
        <FadeOut key={label} isOpen={dialog === label} ms={300}>
          <Content integration={integration} onChange={onChange} onClose={() => setDialog(undefined)} />
        </FadeOut>
      ))}
    </>
  );
}
