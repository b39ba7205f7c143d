/** Rows with buttons: what stands beside them is centred on their line. */
export const TABLE_LOOK = 'tlm-card md:[&_td]:py-2 md:[&_td]:align-middle md:[&_td]:text-13';
