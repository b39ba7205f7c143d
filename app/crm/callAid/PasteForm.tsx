import { confirmed } from '#ui/dialogs/confirmed.ts';
import { TextArea } from '#ui/forms/TextArea.tsx';
import type { useCallAid } from './useCallAid.ts';

interface PasteFormProps extends Pick<ReturnType<typeof useCallAid>, 'pasted' | 'setPasted' | 'replace' | 'isSaving'> {
  readonly isChanged: boolean;
  readonly onReplaced: () => void;
}

/** Takes the export of another call aid in place of all that is here. */
export function PasteForm({ pasted, setPasted, replace, isSaving, isChanged, onReplaced }: PasteFormProps) {
  async function ask() {
    const isSure = await confirmed({
      title: 'Replace the call aid with the pasted content?',
      message: `All sections and entries are replaced${isChanged ? ', also what you have changed and not saved' : ''}.`,
      confirmLabel: 'Replace',
    });
    if (isSure && (await replace())) onReplaced();
  }

  return (
    <div className="mt-3 flex flex-col items-start gap-2">
      <TextArea
        rows={6}
        isFocused
        className="w-full px-3 py-[7px] font-mono text-12 font-normal"
        aria-label="Call aid JSON"
        placeholder="Paste what the standalone call aid's Export button copied"
        value={pasted}
        onChange={({ target }) => setPasted(target.value)}
      />
      <button
        type="button"
        className="tlm-btn btn-secondary"
        disabled={!pasted.trim() || isSaving}
        onClick={() => void ask()}
      >
        Replace with pasted content
      </button>
    </div>
  );
}
