/*
 * Pins which entries of a search path survive: absolute folders stay in their order, while those
 * that depend on the current folder, the current drive or the home folder go.
 */
import { expect, test } from 'vitest';
import { absoluteFolders } from './findProgram.ts';

test.each([
  ['linux', '/usr/bin:.::bin:~/bin:/opt/my tools', ['/usr/bin', '/opt/my tools']],
  [
    'win32',
    'C:\\Windows\\System32;.;;bin;\\tools;D:tools;"D:\\My tools";\\\\office\\tools;E:/tools',
    ['C:\\Windows\\System32', 'D:\\My tools', '\\\\office\\tools', 'E:/tools'],
  ],
] as const)(
  'on %s, the folders of a search path are those that are the same from everywhere',
  (system, path, folders) => {
    expect(absoluteFolders(path, system)).toEqual(folders);
  },
);
