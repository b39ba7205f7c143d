import { createOnce, keptAsText, type Unanswered } from '#core/api/createOnce.ts';
import { isStillThere } from '#core/api/isStillThere.ts';
import type { LeadForm } from '#core/records/lead.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { createLeadForm, deleteLeadForm, listLeadForms } from '#core/services/leadForms.ts';

interface NewForm {
  readonly name: string;
  /** What there was before. */
  readonly known: readonly LeadForm['id'][];
}

/** Makes one form, however often somebody has to try: after a lost answer it first looks whether the form is there. */
export async function createFormOnce(name: string, kept: Unanswered<string>): Promise<ServiceResult<object>> {
  const now = await listLeadForms(new AbortController().signal); // with one it shares no older answer
  if (!now.success) return now;
  const create = createOnce<NewForm, object>(
    (sent) => createLeadForm(sent.name),
    async (unanswered) => {
      const made = now.forms.find((form) => form.name === unanswered.name && !unanswered.known.includes(form.id));
      if (!made || made.name === name) return made && now;
      if (made.submission_count > 0) return undefined;
      const deleted = await deleteLeadForm(made.id); // it can't be renamed, and nobody has used it
      return isStillThere(deleted) ? deleted : undefined;
    },
    keptAsText(kept),
  );
  return (await create({ name, known: now.forms.map(({ id }) => id) })).answer;
}
