/*
 * Describes who is looking at a chat: what `chatViewerOf` finds, plus the name of the viewer's
 * company, looked up by its id among the given companies.
 */
import { sameId } from '#core/lib/sameId.ts';
import type { UserData } from '#core/records/person.ts';
import type { AppState } from '#core/store/state.ts';
import { type ChatViewer, chatViewerOf } from '../chatViewer.ts';

export interface Viewer extends ChatViewer {
  /** None while it is not known. */
  readonly companyName: string | undefined;
}

export function viewerOf(me: UserData | undefined, companies: AppState['my_companies']): Viewer {
  const viewer = chatViewerOf(me);
  return { ...viewer, companyName: companies.find(({ id }) => sameId(id, viewer.companyId))?.name };
}
