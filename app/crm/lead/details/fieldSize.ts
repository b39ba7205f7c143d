/** Of the fields beside a lead's story. */
export const FIELD_SIZE = 'px-3! py-[7px]! text-13!';
