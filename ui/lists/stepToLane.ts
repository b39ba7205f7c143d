import type { KeyboardCoordinateGetter } from '@dnd-kit/core';

const STEPS: Readonly<Record<string, number>> = { ArrowRight: 1, ArrowLeft: -1 };

/** An arrow key takes the card in hand to the lane beside the one that it is over. At either end it stays. */
export const stepToLane: KeyboardCoordinateGetter = (event, { currentCoordinates, context }) => {
  const step = STEPS[event.code];
  if (!step) return undefined;
  event.preventDefault();
  const lanes = context.droppableContainers
    .getEnabled()
    .flatMap(({ id, node }) => (node.current ? { id, box: node.current.getBoundingClientRect() } : []))
    .toSorted((one, other) => one.box.left - other.box.left);
  const next = lanes[lanes.findIndex(({ id }) => id === context.over?.id) + step];
  const width = context.collisionRect?.width ?? 0;
  return next && { x: next.box.left + (next.box.width - width) / 2, y: currentCoordinates.y };
};
