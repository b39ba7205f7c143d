import { PluginKey } from '@tiptap/pm/state';

/** Names the suggestion of people, so that others can tell whether there is one, and end it. */
export const mentionKey = new PluginKey<{ readonly active: boolean }>('mention');
