/** What a promise resolves to; nothing when that takes longer than so many milliseconds. */
export const within = <Result>(ms: number, result: Promise<Result>): Promise<Result | undefined> =>
  Promise.race([result, new Promise<undefined>((resolve) => setTimeout(resolve, ms))]);
