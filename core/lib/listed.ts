const LIST = new Intl.ListFormat('en');

/** "site", "site and api", "site, api, and app" */
export const listed = (names: readonly string[]) => LIST.format(names);
