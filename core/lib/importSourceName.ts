/**
 * How an imported file calls a project, by which its tasks find it whatever name it is given later. Two clients may have one
 * of the same name; one without a client is its own.
 */
export const importSourceName = (client: unknown, project: unknown) => JSON.stringify([client || project, project]);
