const SUFFIXES = ['', 'K', 'M', 'B', 'T'];

/** The older ways to write numbers and texts. New code uses `helpers/format.ts`. */
export const FormatUtil = {
  /** 1500 reads "1.5K". Beyond the last suffix the number just grows. */
  formatNumber(value: number, decimals = 1): string {
    if (!(value >= 1000)) return String(value);
    const group = Math.min(Math.floor(Math.log10(value) / 3), SUFFIXES.length - 1);
    return (value / 1000 ** group).toFixed(decimals) + SUFFIXES[group];
  },

  formatThousands: (value: number): string => value.toLocaleString(),

  formatPercent: (ratio: number, decimals = 0): string => `${(ratio * 100).toFixed(decimals)}%`,

  formatPower: (value: number): string => FormatUtil.formatNumber(value, 0),

  /** The ellipsis counts towards the length. */
  truncate(text: string, maxLength: number, ellipsis = '...'): string {
    const characters = [...text];
    if (characters.length <= maxLength) return text;
    return characters.slice(0, Math.max(0, maxLength - ellipsis.length)).join('') + ellipsis;
  },

  /** Repeats all of `fill` for each missing character. */
  pad(value: string | number, width: number, fill = '0', onLeft = true): string {
    const text = String(value);
    const filling = fill.repeat(Math.max(0, width - text.length));
    return onLeft ? filling + text : text + filling;
  },
};
