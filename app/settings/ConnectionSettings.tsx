export default function ConnectionSettings() {
  return null;
}
