const UNITS = [
  [86_400, '天前'],
  [3600, '小时前'],
  [60, '分钟前'],
] as const;

/** How long ago something was, in its largest whole unit; empty if its time isn't known. Both in epoch seconds. */
export function timeAgo(then: number, now: number): string {
  if (then <= 0) return '';
  const unit = UNITS.find(([seconds]) => now - then >= seconds);
  return unit ? `${Math.floor((now - then) / unit[0])}${unit[1]}` : '刚刚';
}
