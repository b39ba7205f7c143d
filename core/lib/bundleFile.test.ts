import { expect, test } from 'vitest';
import { bundleFile } from './bundleFile.ts';

test.each([
  ['/', 'index.html'],
  ['/projects', 'index.html'],
  ['/reset-password/eyJh.bGci.png', 'index.html'],
  ['/reset-password/100%', 'index.html'],
  ['/favicon.svg', 'favicon.svg'],
  ['/assets/main-1.js', 'assets/main-1.js'],
  ['/assets/main-0.js', undefined],
  ['/%2e%2e/secret', 'index.html'],
  ['/..%5csecret', 'index.html'],
])('%s is answered with %s', (path, file) => {
  const files = ['index.html', 'favicon.svg', 'assets/main-1.js', '../secret', '..\\secret'];
  expect(bundleFile(path, (name) => files.includes(name))).toBe(file);
});
