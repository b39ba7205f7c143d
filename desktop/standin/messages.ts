import type { Rect, UnderPointer } from '../host/platform.ts';
import type { Point } from './showMenu.ts';

/** Each value stands in a record, since JSON has no word for a missing one in a list. */
export type Values = readonly { readonly value?: unknown }[];

/** What a page tells the program. */
export type FromPage =
  | { readonly kind: 'send'; readonly channel: string; readonly values: Values }
  | { readonly kind: 'invoke'; readonly id: number; readonly channel: string; readonly values: Values }
  /** Follows a link of a scheme that never reaches the network. */
  | { readonly kind: 'leave'; readonly url: string }
  /** The person has pressed a key or a button of the mouse. */
  | { readonly kind: 'press' }
  /** Where its window is, each time that it may be elsewhere. */
  | { readonly kind: 'place'; readonly bounds: Rect }
  | { readonly kind: 'context-menu'; readonly under: UnderPointer; readonly at: Point };

/** What the program tells a page. */
export type ToPage =
  | { readonly kind: 'send'; readonly channel: string; readonly values: Values }
  | { readonly kind: 'answer'; readonly id: number; readonly result?: unknown; readonly error?: string };
