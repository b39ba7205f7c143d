export default function SecuritySettings() {
  return null;
}
