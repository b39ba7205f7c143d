/** The company's logo, or the place for one. */
export function LogoBox() {
  return null;
}
