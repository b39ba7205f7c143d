import { createOnce, keptAsText } from '#core/api/createOnce.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import type { ProjectIntegration } from '#core/records/integration.ts';
import {
  createIntegration,
  getIntegrations,
  type NewIntegration,
  updateIntegration,
} from '#core/services/integrations.ts';
import type { FormDraft } from '#ui/forms/useFormDraft.ts';

interface Tried {
  readonly integration: NewIntegration;
  /** The integrations that the project had before. */
  readonly known: readonly ProjectIntegration['id'][];
}

/** Creates the integration of one form once, though the answer to a try may be lost or the page end before it comes. */
export function createIntegrationOnce({ sent }: Pick<FormDraft, 'sent'>) {
  return createOnce(
    ({ integration }: Tried) => createIntegration(integration),
    async ({ integration: { project_id }, known }, { integration: wanted }) => {
      const answer = await getIntegrations(project_id);
      if (!answer.success) return answer;
      const made = answer.integrations.find(
        ({ id, name, type }) => !known.includes(id) && name.trim() === wanted.name.trim() && type === wanted.type,
      );
      if (!made) return undefined;
      const { field_mappings } = wanted;
      if (isEqualObject(made.field_mappings, field_mappings)) return { success: true, integration: made };
      const changed = await updateIntegration(made.id, { field_mappings });
      return changed.success ? { success: true, integration: { ...made, field_mappings } } : changed;
    },
    keptAsText<Tried>(sent),
  );
}
