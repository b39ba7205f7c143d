/** "Server Error." for "Server Error": others can follow what a server says, whether it ended its words or not. */
export const asSentence = (text: string) => (/[.!?…]$/.test(text) ? text : `${text}.`);
