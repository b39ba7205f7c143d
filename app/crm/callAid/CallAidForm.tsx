import { ClipboardPaste, Plus } from 'lucide-react';
import { useState } from 'react';
import { confirmed } from '#ui/dialogs/confirmed.ts';
import { TextArea } from '#ui/forms/TextArea.tsx';
import { passFocusOn } from '#ui/overlay/passFocusOn.ts';
import { PageTabs } from '#ui/PageTabs.tsx';
import { toastError } from '#ui/toasts/toasts.ts';
import { changeRow } from '../keyedRows.ts';
import { AidClashes } from './AidClashes.tsx';
import type { CallAidInHand } from './callAidDraft.ts';
import { newSection } from './editedCallAid.ts';
import { PasteForm } from './PasteForm.tsx';
import { SectionFields } from './SectionFields.tsx';
import type { useCallAid } from './useCallAid.ts';

interface CallAidFormProps {
  readonly callAid: ReturnType<typeof useCallAid>;
  readonly inHand: CallAidInHand;
}

const PANEL = 'call-aid-section';

export function CallAidForm({ callAid, inHand: { aid, clashes, isChanged } }: CallAidFormProps) {
  const { edit, isSaving, isStarter } = callAid;
  const [chosen, setChosen] = useState<string>();
  const [added, setAdded] = useState<string>();
  const [isPasting, setIsPasting] = useState(false);
  const { categories } = aid;
  const section =
    chosen === undefined ? categories[0] : (categories.find(({ key }) => key === chosen) ?? categories.at(-1));

  function addSection() {
    const one = newSection();
    edit((now) => ({ ...now, categories: [...now.categories, one] }));
    setChosen(one.key);
    setAdded(one.key);
  }

  async function deleteSection() {
    if (!section) return;
    if (categories.length === 1) return toastError('Keep at least one section.');
    const title = `Delete “${section.name || 'Untitled'}” and its entries?`;
    if (!(await confirmed({ title }))) return;
    edit((now) => ({ ...now, categories: now.categories.filter(({ key }) => key !== section.key) }));
    setChosen(undefined);
  }

  return (
    <>
      {isStarter && (
        <p className="mb-4 text-ink-2">
          This is the starter material. Edit it and save, or paste your own below — either replaces it.
        </p>
      )}
      <div className="grid grid-cols-[minmax(0,1fr)] gap-x-12 gap-y-4 @4xl:grid-cols-[280px_minmax(0,980px)]">
        <label>
          <span className="input-label">Opening</span>
          <TextArea
            rows={3}
            className="field-sizing-content max-h-100 px-3 py-[7px] text-13 font-normal"
            placeholder="How you frame the call before working through the sections"
            value={aid.script}
            onChange={({ target }) => edit((now) => ({ ...now, script: target.value }))}
          />
        </label>
        <div tabIndex={-1} className="outline-none">
          <div className="flex items-center border-b border-line">
            <PageTabs
              label="Sections"
              className="tlm-scrollbar min-w-0 overflow-x-auto border-0"
              tabs={categories.map(({ key, name }) => ({ tab: key, label: name || 'Untitled' }))}
              shown={section?.key ?? ''}
              panelOf={() => PANEL}
              onChoose={setChosen}
            />
            <button type="button" className="tlm-btn btn-ghost btn-sm ml-2 flex-none" onClick={addSection}>
              <Plus className="tlm-i tlm-i-14" />
              Section
            </button>
          </div>
          {section && (
            <div
              id={PANEL}
              role="tabpanel"
              aria-label={section.name || 'Untitled'}
              tabIndex={-1}
              className="pt-4 outline-none"
            >
              <SectionFields
                key={section.key}
                section={section}
                isNew={section.key === added}
                edit={(change) =>
                  edit((now) => ({ ...now, categories: changeRow(now.categories, section.key, change) }))
                }
                onDelete={() => void deleteSection()}
              />
            </div>
          )}
          <AidClashes clashes={clashes} onDecide={callAid.decide} />
          <div className="mt-3 flex flex-wrap gap-2 border-t border-line pt-3">
            <button
              type="button"
              className={`tlm-btn ${isChanged ? 'btn-primary' : 'btn-secondary'}`}
              disabled={!isChanged || isSaving || clashes.length > 0}
              onClick={() => void callAid.save()}
            >
              {isSaving ? 'Saving…' : isChanged ? 'Save call aid' : 'Saved'}
            </button>
            {isChanged && (
              <button
                ref={passFocusOn}
                type="button"
                className="tlm-btn btn-secondary"
                disabled={isSaving}
                onClick={callAid.discard}
              >
                Discard changes
              </button>
            )}
            <button
              type="button"
              className="tlm-btn btn-ghost ml-auto"
              aria-expanded={isPasting}
              onClick={() => setIsPasting(!isPasting)}
            >
              <ClipboardPaste className="tlm-i" />
              Paste call aid JSON
            </button>
          </div>
          {isPasting && (
            <PasteForm
              {...callAid}
              isChanged={isChanged}
              onReplaced={() => {
                setIsPasting(false);
                setChosen(undefined);
              }}
            />
          )}
        </div>
      </div>
    </>
  );
}
