import { copyText } from '#core/lib/copyText.ts';
import { Dialog } from '#ui/dialogs/Dialog.tsx';
import { DialogHead } from '#ui/dialogs/DialogHead.tsx';
import { openDialog } from '#ui/dialogs/openDialog.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';

/** Puts a text on the clipboard. Where the browser refuses, it stands in a dialog, selected to be copied by hand. */
export async function copyOrShow(text: string, message: string): Promise<void> {
  if (await copyText(text)) return toastSuccess(message);
  await openDialog((close) => (
    <Dialog name="Copy this:" className="w-140" onClose={close}>
      <DialogHead title="Copy this:" onClose={close} />
      <div className="p-5">
        <textarea
          ref={selectAll}
          readOnly
          aria-label="Text to copy"
          className="tlm-form-input max-h-[50dvh] font-mono text-12 field-sizing-content"
          value={text}
        />
      </div>
    </Dialog>
  ));
}

function selectAll(field: HTMLTextAreaElement | null): void {
  field?.focus();
  field?.select();
}
