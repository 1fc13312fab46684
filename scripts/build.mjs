import { buildWeb, installPackages } from './tools.mjs';

installPackages();
buildWeb();
