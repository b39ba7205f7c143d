export default function ActivityDrawer() {
  return null;
}
