/*
 * Shows an entry's description and swaps it for a form while a draft exists. The outer component
 * decides whether there is anything to show, the inner one chooses between form, add button and
 * text. Whether the form is open is no local state: it follows from the draft under `draftKey`, so
 * one begun elsewhere with that key opens the form here too.
 */
import { Info } from 'lucide-react';
import { useState } from 'react';
import type { ProjectResource } from '#core/records/project.ts';
import { useDraft } from '#ui/hooks/useDraft.ts';
import { takeFocus } from '#ui/overlay/takeFocus.ts';
import { DescriptionForm } from '../DescriptionForm.tsx';
import { useMayEditFiles } from '../useMayEditFiles.ts';

interface DescriptionBoxProps {
  readonly id: ProjectResource['id'];
  /** Names the text that is being written, among those of other entries. */
  readonly draftKey: string;
  readonly description: string;
  readonly onSaved: (description: string) => void;
}

/** Says what an entry is for, and lets people change it. */
export function DescriptionBox(props: DescriptionBoxProps) {
  const mayEdit = useMayEditFiles();
  // Blanks alone count as no description, so people who can't edit get no empty frame.
  if (!mayEdit && !props.description.trim()) return null;
  return (
    <div className="flex-none border-b border-line py-4">
      <div className="mx-auto w-[640px] max-w-[92%]">
        <Content {...props} mayEdit={mayEdit} />
      </div>
    </div>
  );
}

function Content({ id, draftKey, description, onSaved, mayEdit }: DescriptionBoxProps & { readonly mayEdit: boolean }) {
  const { draft, begin, type, end } = useDraft(draftKey);
  // Stays true after the first press, so the button takes the focus when it returns after the
  // form, but not when the entry first appears.
  const [hasEdited, setHasEdited] = useState(false);
  const toEdit = {
    ref: hasEdited ? takeFocus : undefined,
    type: 'button',
    onClick() {
      setHasEdited(true);
      begin(description);
    },
  } as const;

  // An empty draft is still a draft; a truthiness check would close the form as soon as its text
  // is deleted.
  if (draft !== undefined) {
    return (
      <DescriptionForm
        id={id}
        description={description}
        draft={draft}
        onType={type}
        onSaved={onSaved}
        onEnd={end}
        complaint="ResourceCarousel description save failed"
      />
    );
  }
  if (!description.trim()) {
    return (
      <button {...toEdit} className="tlm-btn btn-ghost btn-sm mx-auto flex">
        <Info className="tlm-i tlm-i-14" />
        Add description
      </button>
    );
  }
  return (
    <div className="flex items-start gap-2">
      <Info className="tlm-i mt-0.5 text-ink-3" />
      <p className="tlm-scrollbar max-h-40 flex-1 overflow-y-auto wrap-anywhere whitespace-pre-wrap">{description}</p>
      {mayEdit && (
        <button {...toEdit} className="tlm-btn btn-ghost btn-sm -my-0.5 text-primary-ink">
          Edit
        </button>
      )}
    </div>
  );
}
