/** Undoes the encoding of an address, or of all addresses in a text. Other signs stay as they are: "100%" is no code. */
export const percentDecode = (text: string): string =>
  text.replace(/(?:%[\da-f]{2})+/gi, (code) => {
    try {
      return decodeURIComponent(code);
    } catch {
      return code;
    }
  });
