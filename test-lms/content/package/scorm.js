// The course's side of SCORM 1.2, as published packages do it.
const scorm = (() => {
  function findApi(start) {
    let page = start;
    for (let step = 0; page && step < 500; step += 1) {
      try {
        if (page.API) return page.API;
      } catch {
        return null; // a page of another origin
      }
      if (page.parent === page) return null;
      page = page.parent;
    }
    return null;
  }
  const api = findApi(window) ?? findApi(window.top?.opener) ?? findApi(window.opener);

  const begun = Date.now();
  const two = (number) => String(number).padStart(2, '0');
  function sessionTime() {
    const seconds = (Date.now() - begun) / 1000;
    const minutes = Math.floor(seconds / 60);
    return `${String(Math.floor(minutes / 60)).padStart(4, '0')}:${two(minutes % 60)}:${two(Math.floor(seconds % 60))}`;
  }

  let open = api ? String(api.LMSInitialize('')) === 'true' : false;
  return {
    connected: open,
    get: (element) => (open ? String(api.LMSGetValue(element) ?? '') : ''),
    set: (element, value) => open && api.LMSSetValue(element, String(value)),
    commit: () => open && api.LMSCommit(''),
    /** Ends the visit; the next one resumes when it was only suspended. */
    finish(exit) {
      if (!open) return;
      api.LMSSetValue('cmi.core.session_time', sessionTime());
      api.LMSSetValue('cmi.core.exit', exit);
      api.LMSCommit('');
      api.LMSFinish('');
      open = false;
    },
  };
})();
