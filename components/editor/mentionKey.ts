import { PluginKey } from '@tiptap/pm/state';

/** Names the suggestion of people, so that it can be ended. */
export const mentionKey = new PluginKey('mention');
