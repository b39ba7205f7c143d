/** The person's time, day by day. */
export default function TimersDrawer() {
  return null;
}
