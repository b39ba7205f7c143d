/** The last page of a list, from 0; an empty list has that one, too. */
export const lastPage = (total: number, pageSize: number): number => Math.max(0, Math.ceil(total / pageSize) - 1);
