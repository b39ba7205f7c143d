import { act } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { uploadAsanaJson } from '#core/services/projects.ts';
import { renderHookInApp } from '#testing/renderInApp.tsx';
import { toastError, toastSuccess } from '#ui/toasts/toasts.ts';
import { useAsanaImport } from './useAsanaImport.ts';

vi.mock('#core/services/projects.ts', () => ({ uploadAsanaJson: vi.fn() }));
vi.mock('#ui/toasts/toasts.ts');

test('an Asana export goes to the project, and its end is told', async () => {
  const file = new File(['{}'], 'tasks.json', { type: 'application/json' });
  const { result } = renderHookInApp(() => useAsanaImport('p1'));
  const choose = (...files: File[]) => act(async () => result.current.onImportAsana!(files));

  await choose(new File([''], 'tasks.csv', { type: 'text/csv' }));
  expect(toastError).toHaveBeenLastCalledWith('Please select a valid JSON file.');
  expect(uploadAsanaJson).not.toHaveBeenCalled();

  vi.mocked(uploadAsanaJson).mockResolvedValueOnce({ success: true, message: '3 tasks imported.' });
  await choose(file);
  expect(uploadAsanaJson).toHaveBeenCalledWith(file, 'p1');
  expect(toastSuccess).toHaveBeenLastCalledWith('3 tasks imported.');

  vi.mocked(uploadAsanaJson).mockResolvedValueOnce({ success: false, status: 422, message: 'That is no export.' });
  await choose(file);
  expect(toastError).toHaveBeenLastCalledWith('That is no export.');
  vi.mocked(uploadAsanaJson).mockResolvedValueOnce({ success: false });
  await choose(file);
  expect(toastError).toHaveBeenLastCalledWith(expect.stringContaining("isn't known whether the tasks were imported"));

  expect(renderHookInApp(() => useAsanaImport(undefined)).result.current.onImportAsana).toBeNull();
});
