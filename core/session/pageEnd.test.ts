import { expect, test, vi } from 'vitest';

test('whoever stops the loading of the next page goes on with the next key', async () => {
  const navigation = new EventTarget();
  vi.stubGlobal('navigation', navigation);
  vi.resetModules();
  const { endPage } = await import('./pageEnd.ts');
  const load = vi.fn();
  const press = () => window.dispatchEvent(new Event('keydown'));
  endPage(load);
  press();
  expect(load).toHaveBeenCalledTimes(1);
  navigation.dispatchEvent(new Event('navigateerror'));
  press();
  expect(load).toHaveBeenCalledTimes(2);
});
