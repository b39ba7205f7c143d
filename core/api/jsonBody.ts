/** Options of a request whose fields are sent as JSON instead of a form. */
export const jsonBody = { 'Content-Type': 'application/json' } as const;
