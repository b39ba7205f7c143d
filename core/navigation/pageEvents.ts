import { useEffect, useEffectEvent } from 'react';
import type { DirectChatDetails } from '../records/chat.ts';
import type { Project } from '../records/project.ts';
import type { Task } from '../records/task.ts';

/** Events of the whole page, by which distant parts of it ask each other for something, with their details. */
export interface PageEvents {
  /** A task has another status, or an offer on the job board was taken, given back or hidden. */
  readonly 'refresh-nav-counts': undefined;
  /** The person has given tasks another status. */
  readonly statusChanged: readonly Pick<Task, 'id' | 'status'>[];
  /** Opens Magic Search, or closes it. */
  readonly toggleMagicSearch: undefined;
  readonly focusSearchInput: undefined;
  /** Opens the support tickets with a new one. `detail` is HTML. */
  readonly 'open-support-ticket': { readonly subject: string; readonly detail: string } | undefined;
  /** Opens the form of a new project over the page and what is typed there. */
  readonly 'add-project': { readonly onAdded: (id: Project['id']) => void };
  /** Leads to the requests for access. */
  readonly 'open-vault': undefined;
  /** Asks the projects page for its dialog. */
  readonly openNewTaskModal: undefined;
  /** A group was made of a direct chat. */
  readonly chatUpdated: DirectChatDetails;
  /** A room was pinned, or its pin taken away, in its own chat. */
  readonly chatPinned: undefined;
  /** The person has seen what is new in the product. */
  readonly changelogSeen: undefined;
  /** Entries of the changelog were written, moderated or deleted. */
  readonly changelogChanged: undefined;
  /** One came back into the catalogue, wherever that was asked for. */
  readonly offeringsChanged: undefined;
  // Commands of the desktop's tray.
  readonly 'menu-bar-toggle-timer': { readonly taskId: string; readonly command: 'start' | 'stop' };
  readonly 'menu-bar-view-task': { readonly taskId: string };
  readonly 'menu-bar-start-task': { readonly taskId: string };
  readonly 'menu-bar-new-task': undefined;
}

type Details<Name extends keyof PageEvents> = undefined extends PageEvents[Name]
  ? [detail?: PageEvents[Name]]
  : [detail: PageEvents[Name]];

/** Tells whether anybody has heard it: what would is perhaps still loading. */
export function raisePageEvent<Name extends keyof PageEvents>(name: Name, ...[detail]: Details<Name>): boolean {
  return !window.dispatchEvent(new CustomEvent(name, { detail, cancelable: true }));
}

/** Subscribes to an event of the page while the component is mounted. */
export function usePageEvent<Name extends keyof PageEvents>(
  name: Name,
  handler: (detail: PageEvents[Name]) => void,
): void {
  const onEvent = useEffectEvent(handler);
  useEffect(() => {
    // CustomEvent gives null where no detail was given.
    const listener = (event: Event) => {
      event.preventDefault(); // it was heard
      onEvent(((event as CustomEvent).detail ?? undefined) as PageEvents[Name]);
    };
    window.addEventListener(name, listener);
    return () => window.removeEventListener(name, listener);
  }, [name]);
}
