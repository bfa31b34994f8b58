/*
 * Runs HTTP requests on one background thread that drives a curl multi handle. Send builds a
 * Transfer on the caller's thread, queues it under the mutex and wakes the worker, which takes
 * over the queue, lets curl work and fulfils the promise of each transfer that ends. Network
 * failures don't throw but arrive as a response with status 0, while options that curl rejects
 * throw from Send. Transfers sit behind unique_ptr because curl keeps pointers into them.
 */
#include "engine/data/Http.h"

#include <curl/curl.h>

#include <list>
#include <mutex>
#include <regex>
#include <stdexcept>
#include <thread>

namespace engine {

namespace {

constexpr size_t maxResponseSize = 16 << 20;
constexpr long connectionTimeout = 10;  // seconds

// A request in progress.
class Transfer {
 public:
  explicit Transfer(HttpRequest httpRequest) : request(std::move(httpRequest)) {
    for (const std::string& header : request.headers) AddHeader(header.c_str());
    AddHeader("Expect:");  // otherwise curl holds back large bodies until the server allows them, which few servers do
    Set(CURLOPT_URL, request.url.c_str());
    Set(CURLOPT_PROTOCOLS_STR, "http,https");
    Set(CURLOPT_NOPROXY, "localhost,127.0.0.1");  // requests to this machine must not go through a proxy
    Set(CURLOPT_HTTPHEADER, headers.get());
    Set(CURLOPT_ACCEPT_ENCODING, "");  // every encoding that curl can decode
    Set(CURLOPT_CONNECTTIMEOUT, connectionTimeout);
    Set(CURLOPT_TIMEOUT, static_cast<long>(request.timeout.count()));
    Set(CURLOPT_NOSIGNAL, 1L);
    Set(CURLOPT_QUICK_EXIT, 1L);  // don't wait for pending DNS lookups on exit
    Set(CURLOPT_WRITEDATA, this);
    Set(CURLOPT_WRITEFUNCTION, &Transfer::Receive);
    Set(CURLOPT_ERRORBUFFER, details);
    if (request.body.empty()) return;
    // Curl doesn't copy the body, so it has to stay in `request` until the transfer ends. Setting
    // it also turns the request into a POST.
    Set(CURLOPT_POSTFIELDS, request.body.c_str());
    Set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request.body.size()));
  }
  Transfer(const Transfer&) = delete;

  CURL* Handle() const { return handle.get(); }
  std::future<HttpResponse> Response() { return promise.get_future(); }

  // Fulfils the promise, so it may run only once per transfer. A complete answer counts as success
  // whatever its status, so a 404 arrives as status 404 with its body.
  void End(CURLcode code) {
    long status = 0;
    curl_easy_getinfo(handle.get(), CURLINFO_RESPONSE_CODE, &status);
    if (code == CURLE_OK) return promise.set_value({static_cast<int>(status), std::move(body)});
    if (code == CURLE_OPERATION_TIMEDOUT) return promise.set_value({0, WasSent() ? unanswered : unreachable});
    promise.set_value({0, *details ? details : curl_easy_strerror(code)});
  }

 private:
  struct Deleter {
    void operator()(CURL* handle) const { curl_easy_cleanup(handle); }
    void operator()(curl_slist* headers) const { curl_slist_free_all(headers); }
  };

  bool WasSent() const {
    long sentBytes = 0;
    curl_easy_getinfo(handle.get(), CURLINFO_REQUEST_SIZE, &sentBytes);
    return sentBytes > 0;
  }
  void AddHeader(const char* header) { headers.reset(curl_slist_append(headers.release(), header)); }
  template <class T>
  void Set(CURLoption option, T value) {
    if (const CURLcode code = curl_easy_setopt(handle.get(), option, value); code != CURLE_OK)
      throw std::runtime_error(request.url + ": " + curl_easy_strerror(code));
  }
  static size_t Receive(char* data, size_t, size_t size, void* self) {
    std::string& body = static_cast<Transfer*>(self)->body;
    // Counts bytes after decompression, so a small compressed response can't grow beyond 16 MiB in
    // memory. Curl treats the short count as a write error, which End turns into status 0.
    if (body.size() + size > maxResponseSize) return 0;  // aborts the transfer
    body.append(data, size);
    return size;
  }

  const HttpRequest request;
  std::unique_ptr<curl_slist, Deleter> headers;
  std::string body;
  char details[CURL_ERROR_SIZE] = "";  // such as why a certificate is invalid
  std::promise<HttpResponse> promise;
  const std::unique_ptr<CURL, Deleter> handle{curl_easy_init()};  // declared last because it uses the others
};

}  // namespace

class Http::Worker {
 public:
  ~Worker() {
    {
      // Released before the join, because the worker needs the mutex to see the flag.
      const std::lock_guard lock(mutex);
      isStopping = true;
    }
    curl_multi_wakeup(multi);
    thread.join();
    // The last StartQueued also moved what was still queued, so these are all the transfers
    // without a response.
    for (const auto& transfer : running) {
      curl_multi_remove_handle(multi, transfer->Handle());
      transfer->End(CURLE_ABORTED_BY_CALLBACK);
    }
    running.clear();
    curl_multi_cleanup(multi);
  }

  std::future<HttpResponse> Send(HttpRequest request) {
    auto transfer = std::make_unique<Transfer>(std::move(request));
    // Taken before queueing, since the worker may end and destroy the transfer as soon as the lock
    // is released.
    auto response = transfer->Response();
    const std::lock_guard lock(mutex);
    queued.push_back(std::move(transfer));
    curl_multi_wakeup(multi);
    return response;
  }

 private:
  using Transfers = std::list<std::unique_ptr<Transfer>>;

  void Run() {
    while (StartQueued()) {
      int count = 0;
      curl_multi_perform(multi, &count);
      while (const CURLMsg* message = curl_multi_info_read(multi, &count)) {
        if (message->msg == CURLMSG_DONE) End(message->easy_handle, message->data.result);
      }
      curl_multi_poll(multi, nullptr, 0, 1000, nullptr);
    }
  }

  bool StartQueued() {  // returns false if the worker has to stop
    const std::lock_guard lock(mutex);
    // Handles are added here rather than in Send because a multi handle isn't thread-safe;
    // curl_multi_wakeup is the exception.
    for (const auto& transfer : queued) curl_multi_add_handle(multi, transfer->Handle());
    running.splice(running.end(), queued);
    return !isStopping;
  }

  // Removing the handle invalidates curl's message, so both values come in as copies. It also has
  // to precede the erase, which destroys the handle.
  void End(CURL* handle, CURLcode code) {
    curl_multi_remove_handle(multi, handle);
    const auto ended = std::ranges::find(running, handle, [](const auto& transfer) { return transfer->Handle(); });
    (*ended)->End(code);
    running.erase(ended);
  }

  CURLM* const multi = curl_multi_init();
  std::mutex mutex;
  Transfers queued;   // by other threads, guarded by `mutex`
  Transfers running;  // only used by the worker thread
  bool isStopping = false;
  std::thread thread{[this] { Run(); }};  // declared last because it uses all the others
};

std::string SafeAddress(std::string url) {
  static const std::regex safe(R"(https://.+|http://(localhost|127\.0\.0\.1)(:\d+)?/.*)");
  // The slash is added first because the pattern needs one after a local host and its optional
  // port: with http, localhost:8080 passes as localhost:8080/, but localhost.example doesn't
  // match.
  if (!url.ends_with('/')) url += '/';
  if (!std::regex_match(url, safe)) throw std::runtime_error("Servers on other machines must use https: " + url);
  return url;
}

Http::Http() : worker(std::make_unique<Worker>()) {}
Http::~Http() = default;

std::future<HttpResponse> Http::Send(HttpRequest request) {
  return worker->Send(std::move(request));
}

}  // namespace engine
