/*
 * Starts the development server on PORT, or on 5173 if that is unset or empty, and answers a taken
 * port with advice.
 */
import { runnerImport } from 'vite';

const port = Number(process.env.PORT || 5173);
const { module } = await runnerImport('./apps/host/devServer.ts');
try {
  const { url } = await module.startDevServer({ port, watch: true });
  console.log(`\n  The games are at ${url}\n`);
} catch (error) {
  if (error.code !== 'EADDRINUSE') throw error;
  console.error(`Port ${port} is taken. Choose another one: PORT=${port + 1} npm start`);
  process.exit(1);
}
