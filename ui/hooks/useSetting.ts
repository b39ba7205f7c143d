import type { ServiceResult, ServiceSuccess } from '#core/records/result.ts';
import type { Edits } from '#core/store/edits.ts';
import { useEdited } from '#core/store/useEdited.ts';
import { useRequest } from '../loading/useRequest.ts';

/** Each person has one record of the settings. */
const OWN = 'own';

/**
 * Settings of the signed-in person that are saved as soon as they are changed. A change shows at once; a failure takes it
 * back, and no other, and the caller tells of it. Changes that follow quickly are sent in their order, and go on being
 * saved when the person looks at something else.
 *
 *     const edits = new Edits<{ readonly enabled: boolean }>('tips');
 *     const { setting, save } = useSetting(edits, getMarketingEmails);
 *     const answer = await save({ enabled }, () => setMarketingEmails(enabled));
 */
export function useSetting<Setting extends object>(
  edits: Edits<Setting>,
  load: (signal: AbortSignal) => Promise<ServiceResult<Setting>>,
) {
  const request = useRequest<Setting>(OWN, async (signal) => {
    const withLater = edits.beginLoad();
    const answer = await load(signal);
    return answer.success ? (withLater(OWN, answer as Setting) as ServiceSuccess<Setting>) : answer;
  });
  const data = useEdited<Setting, Setting | undefined>(edits, OWN, request.data as Setting | undefined);
  const save = (changes: Partial<Setting>, send: () => Promise<ServiceResult<object>>) =>
    edits.addEdit(OWN, changes).save(send, () => request.change((now) => ({ ...now, ...changes })));
  return { setting: { ...request, data }, save };
}
