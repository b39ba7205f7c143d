/*
 * Renders the opened filter over three lists of projects and checks when it says that none is
 * open. The first case must pass the very array of `START_STATE`, since the filter knows by
 * identity that projects are still loading; the fresh empty array counts as an answer.
 */
import { screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { START_STATE } from '#core/store/state.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleProject } from '#testing/samples/project.ts';
import { ProjectFilter } from './ProjectFilter.tsx';

test.each([
  ['on their way', START_STATE.projects, false],
  ['none', [], true],
  ['all closed', [sampleProject({ status: 'closed' })], true],
])('the filter says that no project is open, but not before it knows: %s', (_, projects, isSaid) => {
  renderInApp(<ProjectFilter chosen={[]} onChange={() => {}} isOpen />, { state: { projects } });
  expect(screen.queryByText('No open projects') !== null).toBe(isSaid);
});
