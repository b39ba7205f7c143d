/*
 * Tests which entries get a vault section and how that section follows the entry on show. A small
 * form stands in for the section and comes through the context as a loader. The loader's calls
 * tell whether a section was wanted, and the label of the form's field tells which project, type
 * and number it was given.
 */
import { screen } from '@testing-library/react';
import { useState } from 'react';
import { expect, test, vi } from 'vitest';
import type { CompanySettings } from '#core/records/company.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { useUnsavedChangesGuard } from '#ui/hooks/useUnsavedChangesGuard.ts';
import type { ViewedResource } from '../viewedResource.ts';
import { EnhancedResourceCarousel } from './EnhancedResourceCarousel.tsx';
import { VaultSectionContext, type VaultSectionProps } from './viewerDock.ts';

const steps = { onClose: vi.fn(), handlePrev: vi.fn(), handleNext: vi.fn() };
/**
 * Both entries have the number 1, so only `resource_type` tells their vaults apart.
 */
const logo = { id: 1, name: 'logo.zip', filename: 'logo.zip', resource_type: 'file' } as const;
const site = { id: 1, name: 'Site', type: 'link', resource_type: 'project_resource' } as const;

/** Stands for the vault's section, with a form in it. */
function Entries({ projectId, id, type }: VaultSectionProps) {
  const [text, setText] = useState('');
  useUnsavedChangesGuard(text !== '');
  return <input aria-label={`${projectId}: ${type} ${id}`} onChange={(event) => setText(event.target.value)} />;
}

/**
 * `show` draws the viewer again with the same loader; without a second argument it keeps the first
 * project.
 */
function open(file: ViewedResource, project?: { readonly id: string }, companySettings: CompanySettings = {}) {
  const load = vi.fn(async () => ({ default: Entries }));
  const viewer = (shown: ViewedResource, its = project) => (
    <VaultSectionContext value={load}>
      <EnhancedResourceCarousel {...steps} files={[shown]} openIndex={0} project={its} />
    </VaultSectionContext>
  );
  const { rerender, user } = renderInApp(viewer(file, project), { state: { companySettings } });
  return { load, user, show: (...next: Parameters<typeof viewer>) => rerender(viewer(...next)) };
}

test.each([
  ['of no project', logo, undefined, {}],
  ['that is not stored yet', { ...logo, id: undefined }, { id: 'b1' }, {}],
  ['of another kind', { ...logo, resource_type: 'chat' as 'file' }, { id: 'b1' }, {}],
  ['in a company without vaults', logo, { id: 'b1' }, { vault_enabled: false }],
])('a file %s has no vault', async (_, file, project, settings) => {
  const { load } = open(file, project, settings);
  // Without this wait the check below would pass merely because nothing had been drawn yet.
  await screen.findByRole('dialog');
  expect(load).not.toHaveBeenCalled();
});

test('the vault follows the file and its project, and nothing typed there is lost unasked', async () => {
  const { user, show } = open(logo, { id: 'b1' });
  await screen.findByLabelText('b1: file 1');
  show(logo, { id: 'b2' });
  await screen.findByLabelText('b2: file 1');
  show(site, { id: 'b2' });
  // Any text in the field turns on the unsaved changes guard that the steps below run into.
  await user.type(await screen.findByLabelText('b2: project_resource 1'), 'secret');

  // "Keep editing" leaves the text in place, so one typed word serves both rounds. Discarding has
  // to come last.
  for (const [name, step] of [
    ['Next', steps.handleNext],
    ['Close', steps.onClose],
  ] as const) {
    await user.click(screen.getByRole('button', { name }));
    await user.click(await screen.findByRole('button', { name: 'Keep editing' }));
    expect(step).not.toHaveBeenCalled();
  }
  await user.click(screen.getByRole('button', { name: 'Previous' }));
  await user.click(await screen.findByRole('button', { name: 'Discard changes' }));
  expect(steps.handlePrev).toHaveBeenCalledOnce();
});
