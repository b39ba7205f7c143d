import type { ComponentType } from 'react';
import { nextFrame } from './typeInto.ts';

/** What React keeps of a component in the page, as far as its development tools read it. */
interface Fiber {
  readonly elementType: unknown;
  readonly flags: number;
  readonly child: Fiber | null;
  readonly sibling: Fiber | null;
  readonly alternate: Fiber | null;
}

/** Set on what was drawn by the last commit that came by. */
const DRAWN = 1;

/** The benchmark's browser defines it before React is loaded, which then tells of each commit. */
declare const __REACT_DEVTOOLS_GLOBAL_HOOK__: {
  onCommitFiberRoot: (renderer: number, root: { readonly current: Fiber }) => void;
};

/** How many of a component's instances are drawn because of what somebody does. */
export async function rendersOf(component: ComponentType<never>, act: () => void): Promise<number> {
  let renders = 0;
  const hook = __REACT_DEVTOOLS_GLOBAL_HOOK__;
  const former = hook.onCommitFiberRoot;
  hook.onCommitFiberRoot = (_, { current }) => void (renders += drawnBelow(current, component));
  act();
  await nextFrame();
  await nextFrame();
  hook.onCommitFiberRoot = former;
  return renders;
}

function drawnBelow(fiber: Fiber, component: unknown): number {
  const former = fiber.alternate;
  const isDrawn = fiber.elementType === component && (!former || (fiber.flags & DRAWN) > 0);
  if (former?.child === fiber.child) return Number(isDrawn); // nothing below was touched
  let renders = Number(isDrawn);
  for (let child = fiber.child; child; child = child.sibling) renders += drawnBelow(child, component);
  return renders;
}
