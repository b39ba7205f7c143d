import { useEffect, useState, useSyncExternalStore } from 'react';
import { isUnanswered } from '#core/api/isUnanswered.ts';
import { onSavedElsewhere, OWN, saveSetting } from '#core/preferences/saveSetting.ts';
import type { ServiceResult } from '#core/records/result.ts';
import type { Edit, Edits } from '#core/store/edits.ts';
import { type LoadState, useRequest } from '../loading/useRequest.ts';
import { useRefetchOnReturn } from './useRefetchOnReturn.ts';

interface Options<Setting> {
  /** What holds until somebody chooses: it stands there when the load has failed. */
  readonly usual?: Setting;
  /** Nothing is loaded before it is true. */
  readonly isWanted?: boolean;
}

export interface SettingState<Setting extends object> extends LoadState<Setting> {
  /** As `saveSetting`. */
  readonly save: (
    edit: Edit<Setting>,
    send: () => Promise<ServiceResult<object>>,
    take?: () => Edit<Setting> | undefined,
  ) => Promise<ServiceResult<object>>;
}

/**
 * Settings of the signed-in person that are saved as soon as they are changed. They go on being saved when the person looks
 * at something else, and everything that uses the same `edits` follows, in all windows.
 *
 *     const tipEdits = new Edits<Subscription>('tips');
 *     const tips = useSetting(tipEdits, getMarketingEmails);
 *     const answer = await tips.save({ enabled }, () => setMarketingEmails(enabled));
 */
export function useSetting<Setting extends object>(
  edits: Edits<Setting>,
  load: (signal: AbortSignal) => Promise<ServiceResult<Setting>>,
  { usual, isWanted = true }: Options<Setting> = {},
): SettingState<Setting> {
  const request = useRequest<{ readonly read: () => Setting }>(isWanted ? OWN : undefined, async (signal) => {
    const withLater = edits.beginLoad();
    const answer = await load(signal);
    return answer.success ? { success: true, read: () => withLater(OWN, answer as Setting) } : answer;
  });
  const { isLoading, failure, reload } = request;
  useRefetchOnReturn(() => void reload(), { enabled: isWanted });
  useEffect(() => onSavedElsewhere(edits, () => void reload()), [edits, reload]);

  useSyncExternalStore(edits.subscribe, edits.version);
  const [withAll] = useState(() => edits.beginLoad());
  const stored = request.data?.read() ?? (failure !== undefined && usual ? withAll(OWN, usual) : undefined);
  const save: SettingState<Setting>['save'] = async (...change) => {
    const answer = await saveSetting(edits, ...change);
    const isUnsure = answer.success ? failure !== undefined : isUnanswered(answer);
    if (isUnsure) void reload();
    return answer;
  };
  return { data: stored && edits.apply(OWN, stored), isLoading, failure, reload, save };
}
