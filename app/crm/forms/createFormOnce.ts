import { createOnce } from '#core/api/createOnce.ts';
import type { LeadForm } from '#core/records/lead.ts';
import { createLeadForm, listLeadForms } from '#core/services/leadForms.ts';

interface NewForm {
  readonly name: string;
  /** What there was before. */
  readonly known: readonly LeadForm['id'][];
}

/** After a lost answer the next try looks whether the form is there already. */
export const createFormOnce = () =>
  createOnce(
    ({ name }: NewForm) => createLeadForm(name),
    async ({ known }, { name }) => {
      const answer = await listLeadForms(new AbortController().signal);
      if (!answer.success) return answer;
      return answer.forms.some((form) => form.name === name && !known.includes(form.id)) ? answer : undefined;
    },
  );
