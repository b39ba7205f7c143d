/*
 * Holds what the forms for new and for existing notes share: the shape of a note's text, its parts
 * for the draft, a message about pictures and the editor field. A title falls back from the label
 * to the name and then to an empty string, and a missing body becomes an empty one, so the fields
 * get strings throughout.
 */
import { stripHtmlTags } from '#core/lib/html.ts';
import type { ProjectResource } from '#core/records/project.ts';
import { FormField } from '#ui/forms/FormField.tsx';
import { RichTextEditor } from '../../editor/RichTextEditor.tsx';
import { useTextRevision } from '../../editor/useTextRevision.ts';

export interface NoteForm {
  readonly label: string;
  /** HTML. */
  readonly body: string;
}

/** What a note says, as its fields show it. */
export const textOf = ({ label, name, body }: Partial<Pick<ProjectResource, 'label' | 'name' | 'body'>>): NoteForm => ({
  label: label || name || '',
  body: body ?? '',
});

export const NOTE_PARTS = [
  { label: 'Title', fields: ['label'] },
  { label: 'Note', fields: ['body'], words: ({ body }: NoteForm) => stripHtmlTags(body) },
] as const;

export const PICTURES_UNDER_WAY = "A picture isn't uploaded yet. Give it a moment, or remove it.";

interface NoteBodyProps {
  readonly body: string;
  readonly onChange: (body: string) => void;
}

/** The text of a note, where it is written. */
export function NoteBody({ body, onChange }: NoteBodyProps) {
  // Sees the body that comes in and, through `own`, each change made in the editor; the form gets
  // what `own` returns.
  const revision = useTextRevision(body);
  return (
    <FormField name="body" label="Note" value={body} className="col-span-full">
      {() => (
        <RichTextEditor
          value={body}
          chatStatus={revision.shown}
          placeholder="Write your note…"
          onChange={(editor) => onChange(revision.own(editor.getHTML()))}
        />
      )}
    </FormField>
  );
}
