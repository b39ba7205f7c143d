import { useContext, useEffectEvent, useLayoutEffect } from 'react';
import { isComposing } from '../keyboard/isComposing.ts';
import { FadingMs } from './FadeOut.tsx';

interface Layer {
  readonly z: number;
  readonly onEscape: () => void;
}

const layers = new Set<Layer>();

function topmost(): Layer | undefined {
  let top: Layer | undefined;
  for (const layer of layers) if (!top || layer.z >= top.z) top = layer;
  return top;
}

function onKeyDown(event: KeyboardEvent): void {
  if (event.key !== 'Escape' || event.defaultPrevented || isComposing(event)) return;
  const layer = topmost();
  if (!layer) return;
  event.preventDefault();
  event.stopImmediatePropagation();
  layer.onEscape();
}

/**
 * Escape goes to the topmost layer alone: `z` is its level on the overlay stack, 0 that of the page itself. A control
 * inside a layer that wants the key for itself stops the event or prevents its default.
 */
export function useEscape(onEscape: () => void, z: number, isActive = true): void {
  const escape = useEffectEvent(onEscape);
  const isListening = useContext(FadingMs) === undefined && isActive;
  // As early as the layer takes the focus: a key pressed before would go to the layer below.
  useLayoutEffect(() => {
    if (!isListening) return;
    const layer: Layer = { z, onEscape: () => escape() };
    if (layers.size === 0) document.addEventListener('keydown', onKeyDown);
    layers.add(layer);
    return () => {
      layers.delete(layer);
      if (layers.size === 0) document.removeEventListener('keydown', onKeyDown);
    };
  }, [z, isListening]);
}
