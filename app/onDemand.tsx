import { type ComponentType, createElement, lazy, Suspense, useState } from 'react';

/** Loads a part of the client: the default export of its file. */
export type Load<Props = object> = () => Promise<{ readonly default: ComponentType<Props> }>;

/** A table of parts by name. What it lacks does not exist yet, and nothing leads there. */
export type Parts<PropsByName> = { readonly [Name in keyof PropsByName]?: Load<PropsByName[Name]> };

const loaded = new WeakMap<object, unknown>();

/** The component behind a line of a table. Its code is fetched when it is first drawn. */
export function onDemand<Props>(load: Load<Props>): ComponentType<Props> {
  if (!loaded.has(load)) loaded.set(load, lazy(load as Load));
  return loaded.get(load) as ComponentType<Props>;
}

/** Has the code of a part there before it is drawn, so that nothing need stand in its place meanwhile. */
export async function preload<Props>(load: Load<Props>): Promise<void> {
  const part = await load();
  if (!loaded.has(load)) loaded.set(load, part.default);
}

/** Draws a dialog of a table from its first opening on, so that it can fade out and keep what was typed. */
export function DialogOnDemand<Props extends { readonly isOpen: boolean }>({
  load,
  props,
}: {
  readonly load: Load<Props> | undefined;
  readonly props: Props;
}) {
  const [wasOpened, setWasOpened] = useState(false);
  if (props.isOpen && !wasOpened) setWasOpened(true);
  if (!load || !wasOpened) return null;
  return <Suspense>{createElement<Props & object>(onDemand(load), props)}</Suspense>;
}
