/*
 * Checks deep equality, the two order-free list comparisons, and the hash with the hex reference
 * made from it.
 */
import { expect, test } from 'vitest';
import { arraysEqual, generateUniqueHexId, getHashCode, isEqualArray, isEqualObject } from './equality.ts';

test.each([
  [{ a: [1, { b: null }] }, { a: [1, { b: null }] }, true],
  [{ a: 1, b: 2 }, { b: 2, a: 1 }, true],
  [[1, 2], [2, 1], false],
  [{ a: undefined }, { b: undefined }, false],
  [{ a: 1 }, { a: 1, b: 2 }, false],
  [{}, null, false],
  [1, '1', false],
])('%j and %j', (a, b, equal) => {
  expect(isEqualObject(a, b)).toBe(equal);
});

test('lists are compared without regard to order, and stay as they are', () => {
  const list = [3, 1, 2];
  expect([isEqualArray(list, [1, 2, 3]), isEqualArray(list, ['1', 2, 3]), isEqualArray(list, [1, 2])]).toEqual([
    true,
    false,
    false,
  ]);
  // Records are compared by their JSON text here, so two separate objects with the same content
  // count as the same element.
  expect([arraysEqual([{ a: 1 }], [{ a: 1 }]), arraysEqual([{ a: 1 }], [{ a: 2 }])]).toEqual([true, false]);
  expect(list).toEqual([3, 1, 2]);
});

test('the hash is that of the JSON text, wrapped to 32 bits', () => {
  // The quotes of the JSON text are hashed too: 34, 97, 98, 99, 34 give 34, 1151, 35779, 1109248
  // and at last 34386722.
  expect([getHashCode('abc'), generateUniqueHexId('abc')]).toEqual([34_386_722, '0x00000000020CB322']);
  expect([getHashCode({ id: 7 }), generateUniqueHexId({ id: 7 })]).toEqual([-1_467_823_392, '0x00000000A882CAE0']);
  expect(getHashCode(undefined)).toBe(0);
});
