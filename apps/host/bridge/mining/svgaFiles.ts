import type { HostFacts, Reply } from '#apps/host/bridge/messages';
import { avatarFrame } from '#apps/host/server/mining/catalogue';
import { type Fields, textOf } from '#framework/core/helpers/record';

const NOT_ON_DEVICE = 2;
const FAILED = 3;

/** The movies that each host has downloaded, in Base64 by their names. A new device has none. */
const devices = new WeakMap<HostFacts, Map<string, string>>();

async function serve(request: Fields, host: HostFacts): Promise<Fields> {
  const files = devices.get(host) ?? new Map<string, string>();
  devices.set(host, files);
  const name = textOf(request, 'svgaName');
  if (request.mode === 'read')
    return files.has(name)
      ? { code: 0, base64: files.get(name) }
      : { code: NOT_ON_DEVICE, msg: 'no such file' };
  // A list shows what can be had, so that the developers' preview is never empty.
  const wanted = request.mode === 'list' ? avatarFrame.svga_name : name;
  const { code, error, data } = await host.ask('/stand-in/mining/movie', { name: wanted });
  if (code !== 0) return { code: FAILED, msg: error };
  files.set(wanted, textOf(data, 'base64'));
  return { code: 0, files: [...files.keys()], baseDir: 'svga_res' };
}

export const svgaReplies: Record<string, Reply> = {
  qz_mining_get_svga_enabled: (_, { tier }) => ({
    type: 'qz_mining_get_svga_enabled_back',
    data: { enabled: tier !== 'low' },
  }),
  qz_read_svga_res: async (data, host) => ({ type: 'qz_read_svga_res_back', data: await serve(data, host) }),
};
